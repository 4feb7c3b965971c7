#pragma once

#include "protocol/competitive_play.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

// The rules of battles against other players' banks, and how many characters make a team in all battles.
class GIBattleConfig
    : public CatalogueItem<Client::TCompetitivePlayConfig, GameItemType::BattleConfiguration, GIConfig> {
 public:
  const std::string& BattleCostItemId() const { return Data().BattleCostItemId; }
  int32_t BattleCostQuantity() const { return Data().BattleCostQuantity; }
  int32_t MinCharactersPerTeam() const { return Data().MinNumberOfDefenders; }
  int32_t MaxCharactersPerTeam() const { return Data().MaxNumberOfDefenders; }
  int32_t MaximumRefreshesBeforeBattle() const { return Data().MaximumRefreshesBeforeBattle; }  // of the opponent
};

}  // namespace Quib
