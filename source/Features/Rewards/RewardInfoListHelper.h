#pragma once

#include <string>
#include <unordered_map>

#include "engine/core/Object.h"
#include "source/Features/Rewards/RewardHelper.h"

namespace Quib {

class RewardInfoList;
class RewardInjection;

// The rewards of an act, a tower's floor or a tournament, by the hash references that name them.
class RewardInfoListHelper {
 public:
  using Drops = RewardHelper::Drops;
  using RewardList = std::shared_ptr<RewardInfoList>;
  using Rewards = std::unordered_map<std::string, RewardList>;

  Rewards RewardHashInfoMap;

  // Without an injection, points for events aren't added to the lists.
  RewardInfoListHelper(Rewards rewardHashInfoMap, Engine::Ref<RewardInjection> rewardInjection);
  void UpdateRewardHashInfoMap(const Rewards& rewards);  // adds the rewards, and replaces older ones
  RewardList GetRewardsByHashReference(const std::string& hashReference) const;  // none: not known yet
  RewardList GetUpdatedRewards(const std::string& hashReference) const;  // with the points that it brings for events

  // Replaces the content of `drops` with the drops to show, or leaves it as it is if the reward isn't known. With
  // mergeSameId each item is listed once, with the total of all its entries.
  void UpdateRewardDropsNonAlloc(Drops& drops, const std::string& hashReference, bool enableSpecial,
                                 bool mergeSameId = false) const;
  static void UpdateRewards(Drops& drops, const RewardInfoList* rewards, const std::string& rewardId,
                            bool enableSpecial, bool mergeSameId = false);  // rewards null: uses the catalogue's reward
  static bool GetDropsFromRewardInfoList(Drops& drops, const RewardInfoList& rewards, bool enableSpecial,
                                         bool mergeSameId = false);  // false: the list is empty

 private:
  Engine::Ref<RewardInjection> _rewardInjection;
};

}  // namespace Quib
