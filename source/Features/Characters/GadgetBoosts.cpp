#include "source/Features/Characters/GadgetBoosts.h"

#include "protocol/battle_parameters.h"
#include "source/Battle/BattleUtils.h"

namespace Quib {

GadgetBoosts::GadgetBoosts(const std::vector<Client::TBattleGadget>& gadgets,
                           const std::vector<Client::TBattleGadgetSet>& sets) {
  auto add = [&](const Client::SortedMap<int32_t, int32_t>& amounts, Battle::StatBoosts& part) {
    for (Battle::EStatBoostType stat : Battle::BattleUtils::AllStatBoostTypes) {
      auto amount = amounts.find(int32_t(stat));
      if (amount == amounts.end()) continue;
      const Battle::CustomFloat share(amount->second, Battle::BattleUtils::BoostExpParser);
      part[stat] += share;
      Total[stat] += share;
    }
  };
  for (const Client::TBattleGadget& gadget : gadgets) add(gadget.Stats, Gadgets);
  for (const Client::TBattleGadgetSet& set : sets) add(set.ActivatedStats, Sets);
}

}  // namespace Quib
