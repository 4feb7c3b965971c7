#pragma once

#include <memory>

#include "engine/core/Object.h"

namespace Quib {

class ArenaTournamentInfo;
class StorePurchasedItemGroupData;

// The rewards for a milestone that the player has reached in a tournament.
struct ArenaClaimMilestoneRewardsContext {
  std::shared_ptr<ArenaTournamentInfo> Tournament;
  int32_t MilestoneNumber = 0;
  std::shared_ptr<StorePurchasedItemGroupData> ShopPurchasedItemGroup;
};

}  // namespace Quib
