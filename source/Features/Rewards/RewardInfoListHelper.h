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

  // Without an injection the lists are as the server has told them.
  RewardInfoListHelper(Rewards rewardHashInfoMap, Engine::Ref<RewardInjection> rewardInjection);
  void UpdateRewardHashInfoMap(const Rewards& rewards);  // adds them, or takes them in the place of older ones
  RewardList GetRewardsByHashReference(const std::string& hashReference) const;  // none: not known yet
  RewardList GetUpdatedRewards(const std::string& hashReference) const;          // with what events add

  // The drops to show, in place of what the list held; it stays as it was where nothing is known of that reward.
  // Merged, an item stands there once, with all that there may be of it.
  void UpdateRewardDropsNonAlloc(Drops& drops, const std::string& hashReference, bool enableSpecial,
                                 bool mergeSameId = false) const;
  static void UpdateRewards(Drops& drops, const RewardInfoList* rewards, const std::string& rewardId,
                            bool enableSpecial, bool mergeSameId = false);  // or those of the catalogue's reward
  static bool GetDropsFromRewardInfoList(Drops& drops, const RewardInfoList& rewards, bool enableSpecial,
                                         bool mergeSameId = false);  // false: the list is empty

 private:
  Engine::Ref<RewardInjection> _rewardInjection;
};

}  // namespace Quib
