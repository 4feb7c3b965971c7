#include "source/Features/Rewards/RewardInfoListHelper.h"

#include <algorithm>
#include <set>

#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Features/Rewards/RewardInjection.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIReward.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Items = RewardInfoList::Items;

RewardInfoListHelper::RewardInfoListHelper(Rewards rewardHashInfoMap, Engine::Ref<RewardInjection> rewardInjection)
    : RewardHashInfoMap(std::move(rewardHashInfoMap)), _rewardInjection(std::move(rewardInjection)) {}

void RewardInfoListHelper::UpdateRewardHashInfoMap(const Rewards& rewards) {
  for (const auto& [hashReference, list] : rewards) RewardHashInfoMap[hashReference] = list;
}
RewardInfoListHelper::RewardList RewardInfoListHelper::GetRewardsByHashReference(
    const std::string& hashReference) const {
  auto rewards = RewardHashInfoMap.find(hashReference);
  return rewards == RewardHashInfoMap.end() ? nullptr : rewards->second;
}
RewardInfoListHelper::RewardList RewardInfoListHelper::GetUpdatedRewards(const std::string& hashReference) const {
  RewardList rewards = GetRewardsByHashReference(hashReference);
  return rewards && _rewardInjection ? _rewardInjection->GetUpdatedRewards(rewards->RewardId, rewards) : rewards;
}

void RewardInfoListHelper::UpdateRewardDropsNonAlloc(Drops& drops, const std::string& hashReference, bool enableSpecial,
                                                     bool mergeSameId) const {
  if (RewardList rewards = GetUpdatedRewards(hashReference)) {
    UpdateRewards(drops, rewards.get(), hashReference, enableSpecial, mergeSameId);
  }
}

void RewardInfoListHelper::UpdateRewards(Drops& drops, const RewardInfoList* rewards, const std::string& rewardId,
                                         bool enableSpecial, bool mergeSameId) {
  if (rewards && GetDropsFromRewardInfoList(drops, *rewards, enableSpecial, mergeSameId)) return;
  auto reward = The<GameItemFacade>()->GetGameItemById<GIReward>(rewardId);
  if (!reward) return;
  RewardHelper::PopulateRewardsList(*reward, drops);
  for (auto& drop : drops) drop = RewardHelper::CloneRewardDrop(*drop, enableSpecial);
}

// ---- All entries, or each item once with its total

namespace {

struct Amounts {
  int32_t Min, Max;
};

// The smallest and the largest amount of the item in one entry. Entries that may bring none don't count for the
// smallest.
Amounts ExtremesOf(const std::string& itemId, const Items& list) {
  Amounts extremes{0, 0};
  for (const auto& item : list) {
    const RewardDrop& drop = *item->Drop;
    if (drop.ItemId != itemId) continue;
    if (drop.Min > 0 && (extremes.Min == 0 || drop.Min < extremes.Min)) extremes.Min = drop.Min;
    extremes.Max = std::max(extremes.Max, drop.Max);
  }
  return extremes;
}

void ListAll(const Items& list, bool enableSpecial, bool isChance, RewardInfoListHelper::Drops& drops) {
  for (const auto& item : list) drops.push_back(RewardHelper::CloneRewardDrop(*item->Drop, enableSpecial, isChance));
}

auto Find(RewardInfoListHelper::Drops& drops, const std::string& itemId) {
  return std::ranges::find(drops, itemId, [](const auto& drop) { return drop->ItemId; });
}

// Adds the amounts to the item's total.
void Add(const RewardDrop& drop, Amounts added, bool enableSpecial, bool isChance, RewardInfoListHelper::Drops& drops) {
  auto sum = Find(drops, drop.ItemId);
  if (sum == drops.end()) {
    sum = drops.insert(sum, RewardHelper::CloneRewardDrop(drop, enableSpecial));
    (*sum)->Min = (*sum)->Max = 0;
  }
  (*sum)->Min += added.Min;
  (*sum)->Max += added.Max;
  (*sum)->IsChance |= isChance;
}

void ListEachItemOnce(const RewardInfoList& rewards, bool enableSpecial, RewardInfoListHelper::Drops& drops) {
  for (const auto& item : rewards.Guaranteed) {
    Add(*item->Drop, {item->Drop->Min, item->Drop->Max}, enableSpecial, false, drops);
  }
  for (const auto& item : rewards.Possible) {  // an item's first entry counts, and its largest one
    const RewardDrop& drop = *item->Drop;
    const bool isFirst = Find(drops, drop.ItemId) == drops.end();
    const bool isLargest = drop.Max == ExtremesOf(drop.ItemId, rewards.Possible).Max;
    Add(drop, {0, isFirst || isLargest ? drop.Max : 0}, enableSpecial, true, drops);
  }
  for (const Items& group : rewards.OneGuaranteed) {  // each group brings only one of its entries
    std::set<std::string> items;
    for (const auto& item : group) items.insert(item->Drop->ItemId);
    for (const auto& item : group) {
      if (items.erase(item->Drop->ItemId) == 0) continue;
      const Amounts extremes = ExtremesOf(item->Drop->ItemId, group);
      const bool isSure =
          std::ranges::all_of(group, [&](const auto& other) { return other->Drop->ItemId == item->Drop->ItemId; });
      Add(*item->Drop, {isSure ? extremes.Min : 0, extremes.Max}, enableSpecial, true, drops);
    }
  }
  // An item that may not come at all is shown with the smallest amount that it comes in.
  for (const auto& drop : drops) {
    if (drop->Min > 0) continue;
    Items all = rewards.Possible;
    for (const Items& group : rewards.OneGuaranteed) all.insert(all.end(), group.begin(), group.end());
    drop->Min = ExtremesOf(drop->ItemId, all).Min;
  }
}

}  // namespace

// A promotion has levels, not an amount.
static RewardInfoList WithoutPromotions(RewardInfoList rewards) {
  const auto removePromotions = [](Items& list) {
    std::erase_if(list, [](const auto& item) { return item->RewardInfoPromotion != nullptr; });
  };
  removePromotions(rewards.Guaranteed);
  removePromotions(rewards.Possible);
  std::ranges::for_each(rewards.OneGuaranteed, removePromotions);
  std::erase_if(rewards.OneGuaranteed, [](const Items& group) { return group.empty(); });
  return rewards;
}

bool RewardInfoListHelper::GetDropsFromRewardInfoList(Drops& drops, const RewardInfoList& all, bool enableSpecial,
                                                      bool mergeSameId) {
  const RewardInfoList rewards = WithoutPromotions(all);
  if (rewards.Guaranteed.empty() && rewards.Possible.empty() && rewards.OneGuaranteed.empty()) return false;
  drops.clear();
  if (mergeSameId) {
    ListEachItemOnce(rewards, enableSpecial, drops);
  } else {
    ListAll(rewards.Guaranteed, enableSpecial, false, drops);
    ListAll(rewards.Possible, enableSpecial, true, drops);
    for (const Items& group : rewards.OneGuaranteed) ListAll(group, enableSpecial, true, drops);
  }
  return true;
}

}  // namespace Quib
