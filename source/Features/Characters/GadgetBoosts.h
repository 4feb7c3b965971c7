#pragma once

#include "source/Battle/BattleInstanceData.h"

namespace Quib {

namespace Client {
struct TBattleGadget;
struct TBattleGadgetSet;
}  // namespace Client

// What a character's gadgets add: by themselves, and as sets.
struct GadgetBoosts {
  Battle::StatBoosts Total, Gadgets, Sets;

  GadgetBoosts(const std::vector<Client::TBattleGadget>& gadgets, const std::vector<Client::TBattleGadgetSet>& sets);
};

}  // namespace Quib
