#include "source/Features/Rewards/RewardSystemHelper.h"

#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Rewards/RewardDropContext.h"
#include "source/Features/Rewards/RewardPopupFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GICharacterPiece.h"
#include "source/Game/Catalogue/Models/GICharacterPromotion.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemDropAsync.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Data = RewardSystemHelper::Data;
using Reward = RewardSystemHelper::Reward;
using Text = const std::string&;

// ---- A single reward

static Reward Pieces(Text rewardId, Text productId, const GICharacterPiece& piece, int32_t amount, bool isPredicted) {
  auto purchase = The<RewardPopupFacade>()->GetStorePurchaseCharacterDataInfo(piece.CharacterId(), amount, isPredicted);
  return purchase ? std::make_shared<CharacterPieceRewardData>(rewardId, productId, *purchase) : nullptr;
}

static Reward Promotion(Text rewardId, Text productId, const GICharacterPromotion& promotion, int32_t amount) {
  const StorePurchasedCharacterPromotionData purchase(
      The<GameItemFacade>()->GetGameItemById<GICharacter>(promotion.CharacterId()), amount,
      The<CharacterFacade>()->IsCharacterUnlocked(promotion.CharacterId()));
  return std::make_shared<PromotionRewardData>(rewardId, productId, purchase);
}

// Only an item that the inventory holds as a gadget counts as one.
static Reward Gadget(Text rewardId, Text productId, const std::shared_ptr<GIItemDropEntity>& drop) {
  auto inventory = The<InventoryService>();
  auto pending = std::dynamic_pointer_cast<PlayerItemDropAsync>(drop);
  Text playerItemId = pending ? pending->PlayerItemId : drop->ItemId;
  auto gadget = inventory->GetItemByPlayerItemId<PlayerItemGadget>(playerItemId);
  if (!gadget) return nullptr;
  if (!pending) {
    pending = std::make_shared<PlayerItemDropAsync>(gadget->PlayerItemId, gadget->ItemId, drop->Amount, inventory);
  }
  return std::make_shared<GadgetRewardData>(rewardId, productId, pending, drop->Amount);
}

Reward RewardSystemHelper::ConvertGiItemDropEntity(Text rewardId, Text productId,
                                                   const std::shared_ptr<GIItemDropEntity>& drop, bool isPredicted) {
  auto item = The<GameItemFacade>()->GetModelById(drop->ItemId);
  Reward reward;
  if (auto piece = std::dynamic_pointer_cast<GICharacterPiece>(item)) {
    reward = Pieces(rewardId, productId, *piece, drop->Amount, isPredicted);
  } else if (auto promotion = std::dynamic_pointer_cast<GICharacterPromotion>(item)) {
    reward = Promotion(rewardId, productId, *promotion, drop->Amount);
  } else {
    reward = Gadget(rewardId, productId, drop);
  }
  if (reward) return reward;
  return std::make_shared<DefaultRewardData>(rewardId, productId, std::dynamic_pointer_cast<GIBaseItem>(item),
                                             drop->Amount, drop->IgnoreQuantityCap, drop->IsSpecialDrop);
}

Reward RewardSystemHelper::ConvertStorePurchasedMaterialData(Text rewardId, Text productId,
                                                             const StorePurchasedMaterialData& purchase) {
  if (purchase.PlayerItemDropAsync) {
    return std::make_shared<GadgetRewardData>(rewardId, productId, purchase.PlayerItemDropAsync, purchase.Amount);
  }
  return std::make_shared<DefaultRewardData>(rewardId, productId, purchase.MaterialGameItem, purchase.Amount,
                                             purchase.IgnoreQuantityCap, false);
}

static Reward OfCharacter(Text rewardId, Text productId, const BaseStorePurchaseCharacterData& purchase) {
  if (auto* pieces = dynamic_cast<const StorePurchasedCharacterData*>(&purchase)) {
    return std::make_shared<CharacterPieceRewardData>(rewardId, productId, *pieces);
  }
  if (auto* promotion = dynamic_cast<const StorePurchasedCharacterPromotionData*>(&purchase)) {
    return std::make_shared<PromotionRewardData>(rewardId, productId, *promotion);
  }
  return nullptr;
}

// ---- All rewards of a source at once

static Data FromDrops(Text rewardId, const GIItemDropEntity::List& drops, std::string title,
                      Engine::Callback<void()> rewardsProcessed, bool isPredicted = false) {
  auto data = std::make_shared<RewardSystemData>(std::move(title), std::move(rewardsProcessed));
  for (const auto& drop : drops) {
    data->Add(RewardSystemHelper::ConvertGiItemDropEntity(rewardId, "", drop, isPredicted));
  }
  return data;
}

Data RewardSystemHelper::ConvertFromGiItemDropEntityList(const GIItemDropEntity::List& drops, std::string title,
                                                         Engine::Callback<void()> rewardsProcessed) {
  return FromDrops("", drops, std::move(title), std::move(rewardsProcessed));
}

Data RewardSystemHelper::ConvertFromRewardDropContext(const RewardDropContext& context) {
  return FromDrops(context.RewardId, context.DropList, context.LocalizedTitleKey, context.CloseAction,
                   context.IsPredicted);
}

Data RewardSystemHelper::ConvertFromStorePurchaseData(const StorePurchasedItemGroupData& purchase, int32_t multiplier) {
  auto data = std::make_shared<RewardSystemData>(purchase.PurchasedItemName +
                                                 (multiplier > 1 ? " X" + std::to_string(multiplier) : ""));
  for (const auto* materials : {&purchase.Materials, &purchase.DuplicatedPromotionMaterials}) {
    for (const auto& material : *materials) {
      data->Add(ConvertStorePurchasedMaterialData(purchase.RewardId, purchase.ProductId, *material));
    }
  }
  for (const auto& character : purchase.Characters()) {
    if (auto reward = OfCharacter(purchase.RewardId, purchase.ProductId, *character)) data->Add(std::move(reward));
  }
  return data;
}

Data RewardSystemHelper::ConvertFromObject(const Engine::Any& context) {
  if (auto* purchase = context.As<StorePurchasedItemGroupData>()) return ConvertFromStorePurchaseData(*purchase);
  if (auto* purchase = context.As<StorePurchasedItemGroupDataAndCallback>()) {
    Data data = ConvertFromStorePurchaseData(*purchase->StorePurchasedCharacterData);
    data->RewardsProcessed = purchase->RewardsProcessed;
    return data;
  }
  return std::make_shared<RewardSystemData>();
}

}  // namespace Quib
