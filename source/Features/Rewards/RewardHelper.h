#pragma once

#include <memory>
#include <vector>

namespace Quib {

class GIBaseProduct;
class GIReward;
class RewardDrop;
class RewardInfoItem;

// What rewards and products of the catalogue hold, as screens list it: what is certain first.
struct RewardHelper {
  using Drops = std::vector<std::shared_ptr<RewardDrop>>;

  static Drops GetRewardDrops(const GIReward& reward);                    // the caller's own
  static void PopulateRewardsList(const GIReward& reward, Drops& drops);  // the catalogue's: nobody changes them
  static void GetRewardDropsNonAlloc(const GIBaseProduct& product, Drops& drops);
  static std::vector<std::shared_ptr<RewardInfoItem>> GetRewardInfoItems(const GIReward& reward);
  static std::shared_ptr<RewardDrop> CloneRewardDrop(const RewardDrop& drop, bool enableSpecial,
                                                     bool enableChance = false);
};

}  // namespace Quib
