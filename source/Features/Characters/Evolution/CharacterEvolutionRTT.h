#pragma once

#include "source/Features/Characters/Figures/CharacterSkinBinding.h"

namespace Quib {

// The figure below shows only his outline until the evolution before it is reached.
class CharacterEvolutionRTT : public Engine::Component, public ILockableFigure {
 public:
  void ShowLocked(bool isLocked) override;

 private:
  Engine::Color _lockedColor, _unlockedColor;  // that covers him; the neutral grey leaves him as he is
  DESCRIBED(CharacterEvolutionRTT)
};

}  // namespace Quib
