#pragma once

namespace Quib {

namespace Client {
struct TBattleParameters;
}
struct EndedBattle;

// Sends a finished battle to analytics: how the team was chosen, and each fighter's stats and condition.
void TrackBattleCharacterStats(const Client::TBattleParameters& parameters, const EndedBattle& battle);

}  // namespace Quib
