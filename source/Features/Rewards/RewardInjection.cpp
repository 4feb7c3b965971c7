#include "source/Features/Rewards/RewardInjection.h"

#include "protocol/odds_disclosure.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Features/Store/StorePurchasedItems.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "source/Game/Inventory/Items/PlayerItemDropAsync.h"

namespace Quib {

RewardInjection::Drops RewardInjection::GetUpdatedRewards(const std::string& rewardId, Drops rewards) {
  for (const Points& points : PointsFor(rewardId)) {
    rewards.push_back(std::make_shared<GIItemDropEntity>(points.Item->Id(), points.Amount, true, true));
  }
  return rewards;
}

RewardInjection::Materials RewardInjection::GetUpdatedRewards(const std::string& rewardId, Materials rewards) {
  for (const Points& points : PointsFor(rewardId)) {
    rewards.push_back(std::make_shared<StorePurchasedMaterialData>(points.Item, points.Amount, true));
  }
  return rewards;
}

std::shared_ptr<RewardInfoList> RewardInjection::GetUpdatedRewards(const std::string& rewardId,
                                                                   const std::shared_ptr<RewardInfoList>& rewards) {
  const std::vector<Points> added = PointsFor(rewardId);
  if (added.empty()) return rewards;
  auto updated = std::make_shared<RewardInfoList>(*rewards);
  for (const Points& points : added) {
    Client::TRewardItem record;
    record.GameItemId = points.Item->Id();
    record.Icon = points.Icon;
    record.Min = record.Max = points.Amount;
    record.Special = true;
    updated->Guaranteed.push_back(std::make_shared<RewardInfoItem>(record, false));
  }
  return updated;
}

RewardInjection::Drops RewardInjection::GetUpdatedRewards(const std::vector<std::string>& rewardIds, Drops rewards) {
  for (const std::string& id : rewardIds) rewards = GetUpdatedRewards(id, std::move(rewards));
  Drops merged;
  std::map<std::string, size_t> indices;  // by item; gadgets are not merged
  for (const auto& drop : rewards) {
    const auto* gadget = dynamic_cast<const PlayerItemDropAsync*>(drop.get());
    const auto [entry, isNew] = indices.emplace(gadget ? gadget->PlayerItemId : drop->ItemId, merged.size());
    if (isNew) {
      merged.push_back(drop);
    } else if (!gadget) {
      // Copied, so that the caller's drop doesn't change.
      auto sum = std::make_shared<GIItemDropEntity>(*merged[entry->second]);
      sum->Amount += drop->Amount;
      merged[entry->second] = std::move(sum);
    }
  }
  return merged;
}

}  // namespace Quib
