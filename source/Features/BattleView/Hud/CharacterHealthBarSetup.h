#pragma once

#include "engine/animation/Curve.h"
#include "engine/assets/DataAsset.h"

namespace Quib {

class CharacterHealthBarSetup : public Engine::DataAsset {
 public:
  Engine::Gradient HealthGradient;  // from no health to all
  int32_t HealthPerPip = 0;
  DESCRIBED(CharacterHealthBarSetup)
};

}  // namespace Quib
