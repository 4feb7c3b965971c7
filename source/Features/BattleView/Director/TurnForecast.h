#pragma once

#include "source/Battle/BattleInstance.h"

// What the rules say of the next turns, as they stand at the moment of the question.
namespace Quib {

struct ForetoldTurn {
  Battle::VadovCharacter* Character;
  bool IsFrozen = false, IsStunned = false, IsShocked = false;  // when it comes
};
using TurnForecast = std::vector<ForetoldTurn>;  // the next five; empty: there are none

// The turn owner comes first, if there is one.
TurnForecast ForetellTurns(const Battle::VadovModel& model, const Battle::VadovCharacter* turnOwner);
void UpdateStatuses(TurnForecast& turns);

// The points for a battle that ends in this turn, then how they change with each of the next four. None: turns don't
// count.
std::optional<std::vector<int32_t>> ForetellScores(const Battle::BattleInstance& battle, int32_t turnCount);

}  // namespace Quib
