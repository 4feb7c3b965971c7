#pragma once

#include "engine/render/Texture.h"
#include "engine/scene/Component.h"

namespace Quib {

// Fades from one set of colours to another, for all scenes: it stays when they change.
class LutManager : public Engine::Component {
 public:
  static Engine::Ref<LutManager> Instance() { return _instance; }
  void SetLut(const Engine::Ref<Engine::Texture>& texture, float transitionTime);
  static void ResetShaders();  // at once, as at first

  void HandleCreation() override;
  void HandleEnable() override;
  void HandleDisable() override;

 private:
  static inline Engine::Ref<LutManager> _instance;
  Engine::Ref<Engine::Texture> _lutDefault;
  DESCRIBED(LutManager)
};

}  // namespace Quib
