#pragma once

#include "protocol/periodic_rewards.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

// A reward that the player is given again and again.
class GIPeriodicReward : public CatalogueItem<Client::TPeriodicRewardType, GameItemType::PeriodicReward> {
 public:
  const std::string& RewardItemId() const { return Data().PeriodicReward->ItemId; }
  int32_t RewardAmount() const { return Data().PeriodicReward->Amount; }
  int32_t RewardFirstAmount() const { return Data().PeriodicReward->FirstAmount; }
  int32_t RewardCap() const { return Data().PeriodicReward->Cap; }        // a player who has this amount gets nothing
  int64_t RewardPeriod() const { return Data().PeriodicReward->Period; }  // milliseconds

  using CatalogueItem::Copy;
  // Takes over the reward's new amounts and times, but not its item. Does nothing if the response lacks them.
  void Copy(const Client::Nested<Client::TPeriodicReward>& periodicReward);
};

}  // namespace Quib
