#include "source/Features/Rewards/PlacesByItem.h"

#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Features/Rewards/RewardsFacade.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

static std::vector<std::string> ItemsOf(const RewardInfoList& table) {
  RewardInfoList::Items rewards;
  table.GetAllRewards(rewards);
  std::vector<std::string> items;
  for (const auto& reward : rewards) {
    if (!reward->Drop->ItemId.empty()) items.push_back(reward->Drop->ItemId);
  }
  return items;
}

void FindRewardedItems(const std::vector<std::string>& rewardHashes,
                       Engine::Callback<void(const RewardedItems& items)> found, Engine::Callback<void()> failed) {
  const Engine::Ref<RewardsFacade> rewards = ServiceLookup();
  if (!rewards) return failed();
  const auto collectItems = [found = std::move(found)](const RewardsFacade::Tables& tables) {
    RewardedItems items;
    for (const auto& [hash, table] : tables) {
      if (table) items[hash] = ItemsOf(*table);
    }
    found(items);
  };
  rewards->ListRewardHashInfo(rewardHashes, collectItems, std::move(failed));
}

}  // namespace Quib
