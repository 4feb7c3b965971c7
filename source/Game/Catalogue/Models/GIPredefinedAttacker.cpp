#include "source/Game/Catalogue/Models/GIPredefinedAttacker.h"

#include "protocol/battle_modes.h"
#include "protocol/campaign_stages.h"
#include "source/Battle/BattleUtils.h"

namespace Quib {

static Battle::StatBoosts BoostsOf(const Client::SortedMap<int32_t, int32_t>& amounts) {
  return Battle::BattleUtils::ParseBoostDictionary(Battle::BattleUtils::BoostNumbers(amounts.begin(), amounts.end()));
}

GIPredefinedAttacker::GIPredefinedAttacker(const Client::TPredefinedAttacker& record)
    : CharacterId(record.CharacterId),
      Level(record.Level),
      Quality(record.Quality),
      Evolution(record.Evolution),
      ActivePromotion(record.Promotion),
      StatBoosts(BoostsOf(record.BoostMap)),
      BattleGadgets(record.BattleGadgetList),
      GadgetSet(*record.BattleGadgetSet) {}

GICampaignDefender::GICampaignDefender(const Client::TStageDefender& record)
    : CharacterId(record.CharacterId),
      Level(record.Level),
      Quality(record.Quality),
      Evolution(record.Evolution),
      ActivePromotion(record.Promotion),
      Behavior(record.Behavior),
      StatBoosts(BoostsOf(record.BoostMap)) {}

}  // namespace Quib
