#pragma once

#include <functional>

#include "source/Features/Characters/CharacterPromotionFacade.h"
#include "source/Features/Rewards/RewardData.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"

namespace Quib {

struct RewardDropContext;

// Converts everything that the player can receive into the data of the reward screen.
struct RewardSystemHelper {
  using Data = std::shared_ptr<RewardSystemData>;
  using Reward = std::shared_ptr<BaseRewardData>;
  using Rewards = RewardSystemData::Rewards;

  // ---- All rewards of a source at once

  static Data ConvertFromGiItemDropEntityList(const GIItemDropEntity::List& drops, std::string title = "",
                                              Engine::Callback<void()> rewardsProcessed = {});
  static Data ConvertFromRewardDropContext(const RewardDropContext& context);
  static Data ConvertFromStorePurchaseData(const StorePurchasedItemGroupData& purchase, int32_t multiplier = -1);
  // Converts a purchase, also with a callback; for other types there are no rewards.
  static Data ConvertFromObject(const Engine::Any& context);

  // ---- A single reward; rewardId and productId say where it comes from, "" if unknown

  static Reward ConvertGiItemDropEntity(const std::string& rewardId, const std::string& productId,
                                        const std::shared_ptr<GIItemDropEntity>& drop, bool isPredicted = false);
  static Reward ConvertStorePurchasedMaterialData(const std::string& rewardId, const std::string& productId,
                                                  const StorePurchasedMaterialData& purchase);

  // ---- The order on the screen

  using Criterion = bool (*)(const BaseRewardData& reward);
  template <class T>
  static bool RewardIsOfType(const BaseRewardData& reward) {
    return dynamic_cast<const T*>(&reward) != nullptr;
  }
  // Adds up rewards of the same item, except those that meet a criterion. Without rewards the result isn't changed.
  static void GroupRewards(const Rewards& rewards, Rewards& result, std::initializer_list<Criterion> nonStackable = {});
  static void GroupDuplicatedPromotions(const Rewards& tazoRewards, CharacterPromotionFacade::Duplicates& result);
  // Below 0: the first one comes first. Without a comparison the best ones come first, whatever `isDescending` says.
  using Comparison = std::function<int32_t(const BaseRewardData&, const BaseRewardData&)>;
  static void SortTazoRewards(Rewards& rewards, const Comparison& comparison = {}, bool isDescending = false);
  static void SortCommonRewards(Rewards& rewards, const Comparison& comparison = {}, bool isDescending = false);
};

}  // namespace Quib
