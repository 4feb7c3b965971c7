#pragma once

#include <cstdint>
#include <optional>
#include <vector>

// Predicts the next turns from the state of the rules at the time of the call.
namespace Quib {

namespace Battle {
class BattleInstance;
class VadovCharacter;
class VadovModel;
}  // namespace Battle

struct PredictedTurn {
  Battle::VadovCharacter* Character;
  bool IsFrozen = false, IsStunned = false;  // when the turn comes
  bool IsShocked = false;                    // now
};
using TurnForecast = std::vector<PredictedTurn>;  // empty: no forecast

// The turn owner comes first, if there is one.
TurnForecast PredictTurns(const Battle::VadovModel& model, const Battle::VadovCharacter* turnOwner);
void UpdateStatuses(TurnForecast& turns);

// Returns the points if the battle ends in this turn, then how they change with each further turn. No value: the
// battle's points don't depend on turns.
std::optional<std::vector<int32_t>> PredictScores(const Battle::BattleInstance& battle, int32_t turnCount);

}  // namespace Quib
