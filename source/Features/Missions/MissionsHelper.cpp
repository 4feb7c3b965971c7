#include "source/Features/Missions/MissionsHelper.h"

#include "framework/UI/UIManager.h"
#include "protocol/item_references.h"
#include "protocol/missions.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Missions/Prediction/IdleMissionPredictionService.h"
#include "source/Features/Rewards/RewardSystemHelper.h"
#include "source/Features/Rewards/RewardsStates.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"

namespace Quib {

int32_t MissionsHelper::GetAvailableSlotCount(const std::map<int32_t, int32_t>& slotsUnlockCurve, int32_t playerLevel) {
  int32_t count = 0;
  for (const auto& [slots, level] : slotsUnlockCurve) {
    if (playerLevel >= level) count = std::max(count, slots);
  }
  return count;
}

// The server counts from 1. A number that it leaves out has no price.
MissionsHelper::CostCurve MissionsHelper::ParseQuickClaimCostCurveByTierLevel(
    const Client::TQuantifiedGameItemReferenceCurve& curve) {
  CostCurve costs(curve.PaymentItems.size());
  for (const auto& [number, items] : curve.PaymentItems) {
    if (number < 1 || number > int32_t(costs.size())) continue;
    for (const auto& item : items) costs[size_t(number - 1)].emplace_back(item);
  }
  return costs;
}

bool MissionsHelper::TryGetCurrentQuickClaimCost(const CostCurve& curve, int32_t quickClaimCount,
                                                 GIQuantifiedGameItemReference& cost) {
  cost = {};
  if (curve.empty() || quickClaimCount < 0) return false;
  const auto& items = curve[std::min(size_t(quickClaimCount), curve.size() - 1)];
  if (items.empty()) return false;
  cost = items.front();
  return true;
}

const std::string& MissionsHelper::GetRewardKey(const Client::TMissionRewardItem& reward) {
  return reward.ItemGroupId.empty() ? reward.ItemId : reward.ItemGroupId;
}

GIItemDropEntity::List MissionsHelper::ConvertGeneratedRewards(
    const Prediction::GenerateIdleMissionRewardsResult& result) {
  GIItemDropEntity::List drops;
  for (const auto& [slotIndex, rewards] : result.GeneratedRewards) {
    for (const auto& [itemId, amount] : rewards) {
      const auto existing = std::ranges::find(drops, itemId, [](const auto& drop) { return drop->ItemId; });
      if (existing != drops.end()) {
        (*existing)->Amount += amount;
      } else if (amount > 0) {
        drops.push_back(std::make_shared<GIItemDropEntity>(itemId, amount, false, true));
      }
    }
  }
  return drops;
}

bool MissionsHelper::TryShowRewardScreen(const GIItemDropEntity::List& drops, const std::string& titleKey,
                                         Engine::Callback<void()> callback) {
  if (drops.empty()) return false;
  Morvent::UIManager::Instance().ChangeState(
      RewardsStates::REWARD_SYSTEM_POPUP,
      RewardSystemHelper::ConvertFromGiItemDropEntityList(drops, Localized(titleKey), std::move(callback)));
  return true;
}

void MissionsHelper::ShowNoEventMessage() {
  const std::string key = "idle_show_no_event_configured_";
  ActionDialogHelper::ShowDialog({}, EActionDialogueType::Confirm, key + "title", key + "description", "bt_ok", "",
                                 true, {}, 1);
}

}  // namespace Quib
