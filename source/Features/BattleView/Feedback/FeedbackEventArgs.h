#pragma once

#include "engine/core/Math.h"

namespace Quib {

// How an effect changes the colours of a fighter, from its timeline. `ChangeCount` is the change of the number of
// sources of a lasting effect; 0: the effect is shown once.
struct PlayMaterialEventArgs {
  Engine::Color EffectColor;
  std::string EffectType;
  int32_t ChangeCount = 0;
  float TransitionDuration = 0, BlinkWaitAmount = 0;  // seconds
  bool ApplyToEyes = false;
};

}  // namespace Quib
