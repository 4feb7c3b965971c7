#pragma once

#include "protocol/battle_parameters.h"
#include "source/Battle/BattleInstanceData.h"

namespace Quib {

namespace Client {
struct TPredefinedAttacker;
struct TStageDefender;
}  // namespace Client

// A fighter that a stage adds to the player's team.
struct GIPredefinedAttacker {
  std::string CharacterId;
  int32_t Level = 0, Quality = 0, Evolution = 0, ActivePromotion = 0;
  Battle::StatBoosts StatBoosts;
  std::vector<Client::TBattleGadget> BattleGadgets;
  Client::TBattleGadgetSet GadgetSet;

  GIPredefinedAttacker() = default;
  explicit GIPredefinedAttacker(const Client::TPredefinedAttacker& record);
};

// A fighter whom the player has to beat on a stage.
struct GICampaignDefender {
  std::string CharacterId;
  int32_t Level = 0, Quality = 0, Evolution = 0, ActivePromotion = 0;
  std::string Behavior;  // how the computer plays the fighter
  Battle::StatBoosts StatBoosts;

  GICampaignDefender() = default;
  explicit GICampaignDefender(const Client::TStageDefender& record);
};

}  // namespace Quib
