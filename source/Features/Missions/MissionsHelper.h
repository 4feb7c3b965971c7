#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Catalogue/Models/GIQuantifiedGameItemReference.h"

namespace Quib {

namespace Client {
struct TMissionRewardItem;
struct TQuantifiedGameItemReferenceCurve;
}  // namespace Client
namespace Prediction {
struct GenerateIdleMissionRewardsResult;
}

// Rules of the characters' missions that several screens use.
struct MissionsHelper {
  static int32_t GetAvailableSlotCount(const std::map<int32_t, int32_t>& slotsUnlockCurve, int32_t playerLevel);

  // The price of each further quick claim. After the last entry it stays the same.
  using CostCurve = std::vector<std::vector<GIQuantifiedGameItemReference>>;
  static CostCurve ParseQuickClaimCostCurveByTierLevel(const Client::TQuantifiedGameItemReferenceCurve& curve);
  static bool TryGetCurrentQuickClaimCost(const CostCurve& curve, int32_t quickClaimCount,
                                          GIQuantifiedGameItemReference& cost);

  // Returns the id of the reward's group, or of its item if it has no group.
  static const std::string& GetRewardKey(const Client::TMissionRewardItem& reward);

  // Returns a drop for each item, in the order in which they first appear.
  static GIItemDropEntity::List ConvertGeneratedRewards(const Prediction::GenerateIdleMissionRewardsResult& result);
  // Returns false if there was nothing to show.
  static bool TryShowRewardScreen(const GIItemDropEntity::List& drops, const std::string& titleKey,
                                  Engine::Callback<void()> callback = {});
  static void ShowNoEventMessage();
};

}  // namespace Quib
