#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "source/Battle/BattleInstanceData.h"

namespace Quib::Battle {

struct BattleGadget {
  std::string RarityId, SetId;
  int32_t Level = 0;
  EStatBoostType PrimaryStatType = EStatBoostType::Attack;
  StatBoosts GadgetStatBoosts;

  BattleGadget() = default;
  BattleGadget(std::string rarityId, std::string setId, int32_t level, EStatBoostType primaryStatType,
               const std::map<int32_t, int32_t>& tGadgetStatBoosts);  // in ten-thousandths
};

// The bonus for having a certain number of pieces of a set.
struct BattleGadgetSetBonus {
  std::string SetId;
  int32_t Quantity = 0;
  StatBoosts ActivatedSetStatBoosts;
  std::vector<std::string> ActivatedInjectableSkills;

  BattleGadgetSetBonus() = default;
  BattleGadgetSetBonus(std::string setId, int32_t quantity, std::vector<std::string> activatedInjectableSkills,
                       const std::map<int32_t, int32_t>& tActivatedSetStatBoosts);
};

}  // namespace Quib::Battle
