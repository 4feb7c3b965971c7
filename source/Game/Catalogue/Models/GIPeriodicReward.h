#pragma once

#include "protocol/periodic_rewards.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

// What the player is given again and again.
class GIPeriodicReward : public CatalogueItem<Client::TPeriodicRewardType, GameItemType::PeriodicReward> {
 public:
  const std::string& RewardItemId() const { return Data().PeriodicReward->ItemId; }
  int32_t RewardAmount() const { return Data().PeriodicReward->Amount; }
  int32_t RewardFirstAmount() const { return Data().PeriodicReward->FirstAmount; }
  int32_t RewardCap() const { return Data().PeriodicReward->Cap; }        // nothing for a player who holds as many
  int64_t RewardPeriod() const { return Data().PeriodicReward->Period; }  // milliseconds

  using CatalogueItem::Copy;
  // Takes over how the reward goes on. An answer that doesn't say so changes nothing.
  void Copy(const Client::Nested<Client::TPeriodicReward>& periodicReward);
};

}  // namespace Quib
