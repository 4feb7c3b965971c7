#pragma once

#include "source/Battle/BattleInstanceData.h"

namespace Quib {

namespace Client {
struct TBattleGadget;
struct TBattleGadgetSet;
}  // namespace Client

// The boosts of a character's gadgets: of single gadgets, and of sets.
struct GadgetBoosts {
  Battle::StatBoosts Total, Gadgets, Sets;

  GadgetBoosts(const std::vector<Client::TBattleGadget>& gadgets, const std::vector<Client::TBattleGadgetSet>& sets);
};

}  // namespace Quib
