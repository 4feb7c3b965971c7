#pragma once

#include "engine/core/Math.h"

namespace Quib {

// How an effect changes the colours of a fighter, as its timeline says. `ChangeCount`: more sources of a lasting
// effect, or fewer; 0: it shows once.
struct PlayMaterialEventArgs {
  Engine::Color EffectColor;
  std::string EffectType;
  int32_t ChangeCount = 0;
  float TransitionDuration = 0, BlinkWaitAmount = 0;  // seconds
  bool ApplyToEyes = false;
};

}  // namespace Quib
