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

// Rules of the characters' missions that several screens ask for.
struct MissionsHelper {
  static int32_t GetAvailableSlotCount(const std::map<int32_t, int32_t>& slotsUnlockCurve, int32_t playerLevel);

  // What each further quick claim costs; the last price holds on.
  using CostCurve = std::vector<std::vector<GIQuantifiedGameItemReference>>;
  static CostCurve ParseQuickClaimCostCurveByTierLevel(const Client::TQuantifiedGameItemReferenceCurve& curve);
  static bool TryGetCurrentQuickClaimCost(const CostCurve& curve, int32_t quickClaimCount,
                                          GIQuantifiedGameItemReference& cost);

  static const std::string& GetRewardKey(const Client::TMissionRewardItem& reward);  // its group, or its item

  // A drop for each item, in the order in which they first appear.
  static GIItemDropEntity::List ConvertGeneratedRewards(const Prediction::GenerateIdleMissionRewardsResult& result);
  // Whether there was anything to show.
  static bool TryShowRewardScreen(const GIItemDropEntity::List& drops, const std::string& titleKey,
                                  Engine::Callback<void()> callback = {});
  static void ExplainThatNobodyTravels();  // there is no event now
};

}  // namespace Quib
