#pragma once

namespace Quib {

namespace Client {
struct TBattleParameters;
}
struct EndedBattle;

// Tells analytics of a battle that has ended: how the team was chosen, and how each fighter was and came out of it.
void TrackBattleCharacterStats(const Client::TBattleParameters& parameters, const EndedBattle& battle);

}  // namespace Quib
