#pragma once

#include "engine/render/Renderer.h"

namespace Quib {

// One more material over all parts of a character, whose colour an animation moves.
class AnimateCharacterMaterial : public Engine::Component {
 public:
  Engine::Ref<Engine::SceneObject> CharacterHolder;  // the character's parts are right below it
  Engine::Ref<Engine::Material> TargetMaterial;
  std::string ColorString;
  Engine::Color AnimatedColor;

  void ApplyMaterial() { SetMaterial(true); }
  void DisableMaterial() { SetMaterial(false); }
  void SetMaterial(bool active);
  void HandleCreation() override { SetEnabled(false); }
  void HandleFrame() override;

 private:
  Engine::Ref<Engine::Material> _animatedMaterial;
  DESCRIBED(AnimateCharacterMaterial)
};

// A liquid that sloshes as its glass moves and turns.
class LiquidWobble : public Engine::Component {
 public:
  float maxWobble = 0.03f, wobblespeed = 1, recovery = 1;
  void HandleSceneStart() override;
  void HandleFrame() override;

 private:
  float _time = 0.5f;
  float _wobbleAmountToAddX = 0, _wobbleAmountToAddZ = 0;
  Engine::Vector3 _lastPos, _lastRot;
  DESCRIBED(LiquidWobble)
};

// The picture on a television, and how much it is disturbed.
class TVScreenUIHelper : public Engine::Component {
 public:
  float blendValue = 0, glitchStrength = 0;  // animated
  void HandleEnable() override;
  void HandleDisable() override;

 private:
  void Show();
  Engine::Ref<Engine::Material> _referenceMaterial;
  DESCRIBED(TVScreenUIHelper)
};

class ClearTrailRenderer : public Engine::Component {
 public:
  void HandleEnable() override;

 private:
  Engine::Ref<Engine::TrailRenderer> _trailRenderer;  // null: the one beside it
  DESCRIBED(ClearTrailRenderer)
};

}  // namespace Quib
