#pragma once

namespace Quib {

namespace Battle {
struct BattleEndFlowEvent;
}

// Notifies the game that the battle is over, once the view has shown its last event.
void EndMatch(const Battle::BattleEndFlowEvent& end);

}  // namespace Quib
