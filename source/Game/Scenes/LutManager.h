#pragma once

#include "engine/render/Texture.h"
#include "engine/scene/Component.h"

namespace Quib {

// Fades from one set of colours to another, for all scenes: the first manager stays when they change.
class LutManager : public Engine::Component {
 public:
  // What shaders read: the two sets, and how much of the second is seen.
  static constexpr const char *LUT_TEXTURE_A = "_LUTA", *LUT_TEXTURE_B = "_LUTB", *LUT_TEXTURE_A_to_B = "_LUTAtoB";

  static Engine::Ref<LutManager> Instance() { return _instance; }
  void SetLut(const Engine::Ref<Engine::Texture>& texture, float transitionTime);
  static void ResetShaders();  // back to the default colours, without a fade

  void HandleCreation() override;
  void HandleEnable() override;
  void HandleDisable() override;

 private:
  Engine::Routine FadeTo(float target, float transitionTime);
  void SetInfluence(float influence);

  static inline Engine::Ref<LutManager> _instance;
  Engine::Ref<Engine::Texture> _lutDefault;
  float _influence = 0;
  Engine::RoutineHandle _fade;
  DESCRIBED(LutManager)
};

}  // namespace Quib
