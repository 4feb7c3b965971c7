#pragma once

#include "source/Features/BattleView/Stage/ISceneObject.h"

namespace Quib {

class CharacterComponent;

class BaseSceneObject : public Engine::Component, public ISceneObject {
 public:
  bool RenderAtParticleLayer = false;  // drawn in the particles' layer of its side

  const std::string& Identifier() const override { return _identifier; }
  void SetIdentifier(const std::string& identifier) override { _identifier = identifier; }
  int32_t Layer() const override { return Owner().Layer; }
  void SetLayer(int32_t layer) override;
  Engine::Event<int32_t>& OnChangeLayer() override { return _onChangeLayer; }
  Engine::SceneObject& EngineObject() const override { return Owner(); }
  Engine::Vector3 RenderPosition() const override;
  Engine::Vector3 MirrorPosition() const override;
  Engine::Vector2 GetScreenPosition(Engine::Vector3 worldOffset = {}) const override;

  void HandleSceneStart() override;  // adds the missing components for a camera or an animator

 private:
  std::string _identifier;
  Engine::Event<int32_t> _onChangeLayer;
  DESCRIBED(BaseSceneObject)
};

// Adds a capability to its scene object. If the object has no BaseSceneObject, a plain one is added.
class BaseSceneComponent : public Engine::Component {
 public:
  ISceneObject& SceneObject() const { return Owner().Require<BaseSceneObject>(); }
  DESCRIBED(BaseSceneComponent)
};

// A fighter.
class SceneActor : public BaseSceneObject {
 public:
  void SetUpComponent(CharacterComponent& characterComponent);
  void PlayFadeInAnimation();   // the fighter is revived
  void PlayFadeOutAnimation();  // the fighter is knocked out

 private:
  Engine::Ref<CharacterComponent> _characterComponent;
  DESCRIBED(SceneActor)
};

}  // namespace Quib
