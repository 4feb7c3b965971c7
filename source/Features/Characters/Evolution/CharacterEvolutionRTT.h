#pragma once

#include "source/Features/Characters/Figures/CharacterSkinBinding.h"

namespace Quib {

// Shows the figure below only as an outline until the evolution is unlocked.
class CharacterEvolutionRTT : public Engine::Component, public ILockableFigure {
 public:
  void ShowLocked(bool isLocked) override;

 private:
  Engine::Color _lockedColor, _unlockedColor;  // covers the figure; neutral grey leaves it unchanged
  DESCRIBED(CharacterEvolutionRTT)
};

}  // namespace Quib
