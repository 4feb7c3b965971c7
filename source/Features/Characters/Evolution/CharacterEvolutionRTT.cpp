/*
 * Colors the materials of the figure with one of two authored colors, depending on the lock.
 */
#include "source/Features/Characters/Evolution/CharacterEvolutionRTT.h"

#include "source/Features/BattleView/Effects/FighterMaterials.h"

namespace Quib {

DESCRIBE(CharacterEvolutionRTT, Engine::Component, _lockedColor, _unlockedColor);

void CharacterEvolutionRTT::ShowLocked(bool isLocked) {
  for (const auto& material : FighterMaterials(Owner())) {
    // Written in both cases, so unlocking replaces the color of an earlier lock.
    material->Set("_FXColor", isLocked ? _lockedColor : _unlockedColor);
  }
}

}  // namespace Quib
