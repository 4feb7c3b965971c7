#pragma once

namespace Quib {

namespace Battle {
struct BattleEndFlowEvent;
}

// The battle is over, as its view has come to see: now the player hears of it.
void EndMatch(const Battle::BattleEndFlowEvent& end);

}  // namespace Quib
