#include "source/Features/Rewards/ShownReward.h"

#include "source/Features/Rewards/RewardHelper.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"
#include "source/Game/Inventory/Items/PlayerItemDropAsync.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

void HiddenReward::Reveal() {
  IsRevealed = true;
  OnReveal.Raise();
}

static ShownReward OfItem(std::shared_ptr<GIModel> item, int32_t min, int32_t max) {
  ShownReward reward{.Min = min, .Max = max};
  if (const auto promotion = RewardHelper::PromotionOf(item, min)) {
    reward.Promotion = *promotion;
  } else {
    reward.Item = std::move(item);
  }
  return reward;
}

ShownReward ShownReward::Of(const std::shared_ptr<GIItemDropEntity>& drop) {
  if (!drop) return {};
  ShownReward reward = OfItem(The<GameItemFacade>()->GetModelById(drop->ItemId), drop->Amount, drop->Amount);
  reward.IsSpecial = drop->IsSpecialDrop;
  reward.IgnoreQuantityCap = drop->IgnoreQuantityCap;
  reward.PlayerItemDropAsync = std::dynamic_pointer_cast<Quib::PlayerItemDropAsync>(drop);
  return reward;
}

ShownReward ShownReward::Of(const std::shared_ptr<RewardDrop>& drop) {
  if (!drop) return {};
  ShownReward reward = OfItem(drop->GetGameItem(), drop->Min, drop->Max);
  reward.IsSpecial = drop->IsSpecial;
  reward.IsChance = drop->IsChance;
  reward.IgnoreQuantityCap = drop->IgnoreQuantityCap;
  reward.PlayerItemDropAsync = drop->PlayerItemDropAsync;
  return reward;
}

ShownReward ShownReward::Of(const RewardInfoItem& entry) {
  ShownReward reward = Of(entry.Drop);
  if (entry.RewardInfoPromotion) {
    reward.Promotion = *entry.RewardInfoPromotion;
    reward.Item = nullptr;
  }
  reward.IsGroup = entry.IsGroup;
  if (entry.IsGroup) {
    reward.GroupIcon = entry.Icon;
    reward.GroupText = entry.DescriptionKey;
  }
  return reward;
}

}  // namespace Quib
