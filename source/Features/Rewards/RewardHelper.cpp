#include "source/Features/Rewards/RewardHelper.h"

#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIBaseProduct.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GICharacterPromotion.h"
#include "source/Game/Catalogue/Models/GIReward.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

void RewardHelper::PopulateRewardsList(const GIReward& reward, Drops& drops) {
  drops = reward.GuaranteedItems();
  drops.insert(drops.end(), reward.PossibleItems().begin(), reward.PossibleItems().end());
}

RewardHelper::Drops RewardHelper::GetRewardDrops(const GIReward& reward) {
  Drops drops;
  PopulateRewardsList(reward, drops);
  for (auto& drop : drops) drop = CloneRewardDrop(*drop, true);
  return drops;
}

void RewardHelper::GetRewardDropsNonAlloc(const GIBaseProduct& product, Drops& drops) {
  drops.clear();
  for (const GIQuantifiedGameItemReference& item : product.PurchasedItems()) {
    if (!The<GameItemFacade>()->GetModelById(item.ItemId)) continue;  // it has no picture
    auto& drop = *drops.emplace_back(std::make_shared<RewardDrop>());
    drop.ItemId = item.ItemId;
    drop.Min = drop.Max = item.Amount;
    drop.IgnoreQuantityCap = item.IgnoreQuantityCap;
  }
}

std::shared_ptr<RewardDrop> RewardHelper::CloneRewardDrop(const RewardDrop& drop, bool enableSpecial,
                                                          bool enableChance) {
  auto clone = std::make_shared<RewardDrop>();
  clone->ItemId = drop.ItemId;
  clone->Min = drop.Min;
  clone->Max = drop.Max;
  clone->IsSpecial = enableSpecial && drop.IsSpecial;
  clone->IsChance = enableChance;
  return clone;
}

std::shared_ptr<RewardInfoPromotion> RewardHelper::PromotionOf(const std::shared_ptr<GIModel>& item, int32_t level) {
  const auto* promotion = dynamic_cast<const GICharacterPromotion*>(item.get());
  if (!promotion) return nullptr;
  auto character = The<GameItemFacade>()->GetGameItemById<GICharacter>(promotion->CharacterId());
  if (!character) return nullptr;
  return std::make_shared<RewardInfoPromotion>(RewardInfoPromotion{.Level = level, .Character = std::move(character)});
}

std::vector<std::shared_ptr<RewardInfoItem>> RewardHelper::GetRewardInfoItems(const GIReward& reward) {
  Drops drops;
  PopulateRewardsList(reward, drops);
  std::vector<std::shared_ptr<RewardInfoItem>> items;
  for (const auto& drop : drops) {
    items.push_back(
        std::make_shared<RewardInfoItem>("", "", false, drop, 1, PromotionOf(drop->GetGameItem(), drop->Min)));
  }
  return items;
}

}  // namespace Quib
