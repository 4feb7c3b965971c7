#pragma once

#include <string>
#include <vector>

#include "engine/render/Renderer.h"
#include "engine/ui/Graphic.h"

// Components that keep one value of a material, or of all shaders, as the scene wants it. Scenes wire them.
namespace Quib {

// "_Slice" of an image, for animations.
class AnimateImageMaterial : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> Target;
  float SliceAmount = 0;
  Engine::Ref<Engine::Material> UIMaterial;  // the image's own
  void HandleSceneStart() override;
  void HandleFrame() override;
  DESCRIBED(AnimateImageMaterial)
};

// A value of another mesh, under a name of its own.
class CopyTargetMeshAlpha : public Engine::Component {
 public:
  Engine::Ref<Engine::MeshRenderer> TargetToCopy;
  std::string CopyThisProperty, SetThisProperty;
  void HandleSceneStart() override;
  void HandleFrame() override;
  DESCRIBED(CopyTargetMeshAlpha)
};

// Seen through one of the cameras its materials are opaque.
class OnRenderSetAlphaParameter : public Engine::Component, public Engine::RenderHandler {
 public:
  Engine::Ref<Engine::Camera> TargetCamera;
  Engine::Ref<Engine::Renderer> rend;
  void HandleRender(Engine::RenderStep step, Engine::Camera& camera) override;
  DESCRIBED(OnRenderSetAlphaParameter)
};

// Meshes fade with the group of the interface beside or above them: all below this one, or the one beside it.
class CanvasGroupAlphaComponent : public Engine::Component {
 public:
  void HandleEnable() override;
  void HandleFrame() override;

 protected:
  virtual Engine::Ref<Engine::CanvasGroup> FindGroup() const { return Owner().Find<Engine::CanvasGroup>(); }
  virtual std::vector<Engine::MeshRenderer*> FindMeshes() const;

 private:
  Engine::Ref<Engine::CanvasGroup> _canvasGroup;
  std::vector<Engine::Ref<Engine::MeshRenderer>> _renderers;
  float _lastAlpha = -1;
  DESCRIBED(CanvasGroupAlphaComponent)
};
class MeshRendererAlphaComponent : public CanvasGroupAlphaComponent {
 protected:
  Engine::Ref<Engine::CanvasGroup> FindGroup() const override { return Owner().FindAbove<Engine::CanvasGroup>(); }
  std::vector<Engine::MeshRenderer*> FindMeshes() const override { return Owner().FindAll<Engine::MeshRenderer>(); }
  DESCRIBED(MeshRendererAlphaComponent)
};

// Gives the shader the picture in which the image's sprite keeps its transparency.
class UISetAlphaSplit : public Engine::Component {
 public:
  void HandleSceneStart() override;
  DESCRIBED(UISetAlphaSplit)
};

// Scratches of an old film: two textures jump in turn.
class RandomOffset : public Engine::Component {
 public:
  float timeInterval = 0.2f;
  void HandleSceneStart() override;
  void RandomizeOffset1() { Randomize("_ScratchTex1_ST"); }
  void RandomizeOffset2() { Randomize("_ScratchTex2_ST"); }

 private:
  void Randomize(Engine::NameId texture);
  DESCRIBED(RandomOffset)
};

// So that clouds of smoke don't move in step.
class SmokeNodeRandomizer : public Engine::Component {
 public:
  void HandleSceneStart() override;

 private:
  float _maxRange = 50;
  DESCRIBED(SmokeNodeRandomizer)
};

// A value of all shaders, while it is on and while it is off.
class SetGlobalFloatValueWhileEnabled : public Engine::Component {
 public:
  float ValueEnabled = 0, ValueDisabled = 0;
  std::string FloatName;
  void HandleEnable() override { Engine::Properties::Global().Set(FloatName, ValueEnabled); }
  void HandleDisable() override { Engine::Properties::Global().Set(FloatName, ValueDisabled); }
  DESCRIBED(SetGlobalFloatValueWhileEnabled)
};
class UICharacterOffset : public Engine::Component {
 public:
  float offset = 0.2f;
  void HandleEnable() override { Engine::Properties::Global().Set("_CharacterOffset", offset); }
  void HandleDisable() override { Engine::Properties::Global().Set("_CharacterOffset", 0.0f); }
  DESCRIBED(UICharacterOffset)
};

// The images get the atlas's sprites of the same names.
class ForceSpriteAtlas : public Engine::Component {
 public:
  Engine::Ref<Engine::Atlas> Atlas;
  std::vector<Engine::Ref<Engine::Image>> Images;
  void HandleCreation() override;
  DESCRIBED(ForceSpriteAtlas)
};

// A shadow of many steps, up to its distance.
class LongShadow : public Engine::ShadowEffect {
 public:
  int32_t Iterations = 0;
  void Modify(Engine::VertexList& mesh) override;
  DESCRIBED(LongShadow)
};

}  // namespace Quib
