#pragma once

namespace Quib {

namespace Battle {
struct BattleEndFlowEvent;
}

// Notifies the game that the battle is over. Views call it with the battle's last event.
void EndMatch(const Battle::BattleEndFlowEvent& end);

}  // namespace Quib
