#include "source/Features/Rewards/RewardInfoListHelper.h"

#include <algorithm>

#include "framework/Locator/ServiceFactory.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Features/Rewards/RewardInjection.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIReward.h"

namespace Quib {

using Helper = RewardInfoListHelper;
using Items = RewardInfoList::Items;

Helper::RewardInfoListHelper(Rewards rewardHashInfoMap, Engine::Ref<RewardInjection> rewardInjection)
    : RewardHashInfoMap(std::move(rewardHashInfoMap)), _rewardInjection(std::move(rewardInjection)) {}

void Helper::UpdateRewardHashInfoMap(const Rewards& rewards) {
  for (const auto& [hashReference, list] : rewards) RewardHashInfoMap[hashReference] = list;
}
Helper::RewardList Helper::GetRewardsByHashReference(const std::string& hashReference) const {
  auto rewards = RewardHashInfoMap.find(hashReference);
  return rewards == RewardHashInfoMap.end() ? nullptr : rewards->second;
}
Helper::RewardList Helper::GetUpdatedRewards(const std::string& hashReference) const {
  RewardList rewards = GetRewardsByHashReference(hashReference);
  return rewards && _rewardInjection ? _rewardInjection->GetUpdatedRewards(rewards->RewardId, rewards) : rewards;
}

void Helper::UpdateRewardDropsNonAlloc(Drops& drops, const std::string& hashReference, bool enableSpecial,
                                       bool mergeSameId) const {
  if (RewardList rewards = GetUpdatedRewards(hashReference)) {
    UpdateRewards(drops, rewards.get(), hashReference, enableSpecial, mergeSameId);
  }
}

void Helper::UpdateRewards(Drops& drops, const RewardInfoList* rewards, const std::string& rewardId, bool enableSpecial,
                           bool mergeSameId) {
  if (rewards && GetDropsFromRewardInfoList(drops, *rewards, enableSpecial, mergeSameId)) return;
  auto reward = Glidan::ServiceFactory::Instance().Resolve<GameItemFacade>()->GetGameItemById<GIReward>(rewardId);
  if (!reward) return;
  RewardHelper::PopulateRewardsList(*reward, drops);
  for (auto& drop : drops) drop = RewardHelper::CloneRewardDrop(*drop, enableSpecial);
}

// ---- Each item once

namespace {

// How an entry is added to what there is of its item already.
struct Merging {
  bool AddsMin, AddsAnyMax, IsChance;
};

bool IsOf(const std::shared_ptr<RewardInfoItem>& item, const std::string& itemId) {
  return item->Drop->ItemId == itemId;
}

bool Merge(const RewardDrop& drop, const Items& list, const Merging& merging, Helper::Drops& drops) {
  auto sum = std::ranges::find(drops, drop.ItemId, [](const auto& known) { return known->ItemId; });
  if (sum == drops.end()) return false;
  auto isSame = [&](const auto& item) { return IsOf(item, drop.ItemId); };
  if (merging.AddsMin && std::ranges::all_of(list, isSame)) (*sum)->Min += drop.Min;
  auto isLarger = [&](const auto& item) { return isSame(item) && item->Drop->Max > drop.Max; };
  if (merging.AddsAnyMax || std::ranges::none_of(list, isLarger)) (*sum)->Max += drop.Max;
  if (merging.IsChance) (*sum)->IsChance = true;
  return true;
}

// An item that may be left out is shown from the least that there can be of it.
int32_t SmallestOf(const std::string& itemId, const RewardInfoList& rewards) {
  int32_t smallest = 0;
  auto look = [&](const Items& list) {
    for (const auto& item : list) {
      if (!IsOf(item, itemId) || item->Drop->Min < 1) continue;
      if (smallest == 0 || item->Drop->Min < smallest) smallest = item->Drop->Min;
    }
  };
  look(rewards.Possible);
  for (const Items& group : rewards.OneGuaranteed) look(group);
  return smallest;
}

}  // namespace

bool Helper::GetDropsFromRewardInfoList(Drops& drops, const RewardInfoList& rewards, bool enableSpecial,
                                        bool mergeSameId) {
  const bool isCertain = rewards.Possible.empty() && rewards.OneGuaranteed.empty();
  if (isCertain && rewards.Guaranteed.empty()) return false;
  drops.clear();
  auto add = [&](const Items& list, const Merging& merging, bool mayBeNone) {
    for (const auto& item : list) {
      if (mergeSameId && Merge(*item->Drop, list, merging, drops)) continue;
      auto& drop = drops.emplace_back(RewardHelper::CloneRewardDrop(*item->Drop, enableSpecial, merging.IsChance));
      if (mergeSameId && mayBeNone) drop->Min = 0;
    }
  };
  add(rewards.Guaranteed, {.AddsMin = true, .AddsAnyMax = isCertain, .IsChance = false}, false);
  add(rewards.Possible, {.AddsMin = false, .AddsAnyMax = false, .IsChance = true}, true);
  for (const Items& group : rewards.OneGuaranteed) {
    const bool hasOthers =
        std::ranges::any_of(group, [&](const auto& item) { return !IsOf(item, group[0]->Drop->ItemId); });
    add(group, {.AddsMin = true, .AddsAnyMax = false, .IsChance = true}, hasOthers);
  }
  for (const auto& drop : drops) {
    if (mergeSameId && drop->Min == 0) drop->Min = SmallestOf(drop->ItemId, rewards);
  }
  return true;
}

}  // namespace Quib
