#include "source/Battle/Model/BattleGadget.h"

#include <utility>

#include "source/Battle/BattleUtils.h"

namespace Quib::Battle {

BattleGadget::BattleGadget(std::string rarityId, std::string setId, int32_t level, EStatBoostType primaryStatType,
                           const std::map<int32_t, int32_t>& tGadgetStatBoosts)
    : RarityId(std::move(rarityId)),
      SetId(std::move(setId)),
      Level(level),
      PrimaryStatType(primaryStatType),
      GadgetStatBoosts(BattleUtils::ParseBoostDictionary(tGadgetStatBoosts)) {}

BattleGadgetSetBonus::BattleGadgetSetBonus(std::string setId, int32_t quantity,
                                           std::vector<std::string> activatedInjectableSkills,
                                           const std::map<int32_t, int32_t>& tActivatedSetStatBoosts)
    : SetId(std::move(setId)),
      Quantity(quantity),
      ActivatedSetStatBoosts(BattleUtils::ParseBoostDictionary(tActivatedSetStatBoosts)),
      ActivatedInjectableSkills(std::move(activatedInjectableSkills)) {}

}  // namespace Quib::Battle
