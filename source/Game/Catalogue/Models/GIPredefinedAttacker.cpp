#include "source/Game/Catalogue/Models/GIPredefinedAttacker.h"

#include "protocol/battle_modes.h"
#include "protocol/campaign_stages.h"
#include "source/Battle/BattleUtils.h"

namespace Quib {

GIPredefinedAttacker::GIPredefinedAttacker(const Client::TPredefinedAttacker& record)
    : CharacterId(record.CharacterId),
      Level(record.Level),
      Quality(record.Quality),
      Evolution(record.Evolution),
      ActivePromotion(record.Promotion),
      StatBoosts(Battle::BattleUtils::ParseBoostDictionary(record.BoostMap)),
      BattleGadgets(record.BattleGadgetList),
      GadgetSet(*record.BattleGadgetSet) {}

GICampaignDefender::GICampaignDefender(const Client::TStageDefender& record)
    : CharacterId(record.CharacterId),
      Level(record.Level),
      Quality(record.Quality),
      Evolution(record.Evolution),
      ActivePromotion(record.Promotion),
      Behavior(record.Behavior),
      StatBoosts(Battle::BattleUtils::ParseBoostDictionary(record.BoostMap)) {}

}  // namespace Quib
