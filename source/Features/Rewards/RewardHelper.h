#pragma once

#include <memory>
#include <vector>

namespace Quib {

class GIBaseProduct;
class GIModel;
class GIReward;
class RewardDrop;
class RewardInfoItem;
struct RewardInfoPromotion;

// Lists what rewards and products of the catalogue contain, guaranteed items first.
struct RewardHelper {
  using Drops = std::vector<std::shared_ptr<RewardDrop>>;

  static Drops GetRewardDrops(const GIReward& reward);  // copies, which the caller may change
  static void GetRewardDropsNonAlloc(const GIBaseProduct& product, Drops& drops);
  // The catalogue's own records, which must not be changed.
  static void PopulateRewardsList(const GIReward& reward, Drops& drops);
  static std::vector<std::shared_ptr<RewardInfoItem>> GetRewardInfoItems(const GIReward& reward);
  // Returns null if the item is no promotion of a known character.
  static std::shared_ptr<RewardInfoPromotion> PromotionOf(const std::shared_ptr<GIModel>& item, int32_t level);
  static std::shared_ptr<RewardDrop> CloneRewardDrop(const RewardDrop& drop, bool enableSpecial,
                                                     bool enableChance = false);
};

}  // namespace Quib
