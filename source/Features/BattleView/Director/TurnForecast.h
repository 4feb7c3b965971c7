#pragma once

#include <cstdint>
#include <optional>
#include <vector>

// Foretells the next turns from what the rules know at the moment of the call.
namespace Quib {

namespace Battle {
class BattleInstance;
class VadovCharacter;
class VadovModel;
}  // namespace Battle

struct ForetoldTurn {
  Battle::VadovCharacter* Character;
  bool IsFrozen = false, IsStunned = false;  // when the turn comes
  bool IsShocked = false;                    // now
};
using TurnForecast = std::vector<ForetoldTurn>;  // the next five; empty: there are none

// The turn owner comes first, if there is one.
TurnForecast ForetellTurns(const Battle::VadovModel& model, const Battle::VadovCharacter* turnOwner);
void UpdateStatuses(TurnForecast& turns);

// The points for a battle that ends in this turn, then the change of them with each of the next four turns. None: this
// battle's points don't depend on turns.
std::optional<std::vector<int32_t>> ForetellScores(const Battle::BattleInstance& battle, int32_t turnCount);

}  // namespace Quib
