// Creates the card of a product, and the lists of cards that screens need.

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/CharacterMessages.h"
#include "source/Features/Characters/CharacterPromotionFacade.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Features/Rewards/RewardsFacade.h"
#include "source/Features/Store/PlayerItemStore.h"
#include "source/Features/Store/StoreBadges.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Features/Store/StoreOffers.h"
#include "source/Features/Store/StoreProductViewData.h"
#include "source/Features/Store/StoreService.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/LocalizationFacade.h"
#include "source/Game/Catalogue/Models/GIBaseProduct.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Catalogue/Models/GIStoreOfferEvent.h"
#include "source/Game/Catalogue/Models/Merchandising.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Services/ServiceLookup.h"
#include "source/Game/Services/TutorialFinishedMessage.h"

namespace Quib {

using Morvent::MessageRouter;

// ---- Lists

void StoreFacade::GetStoreProductList(const std::string& storeId, std::vector<Card>& cards) {
  ClearReservedCharacterRenderTexture();
  auto store = The<InventoryFacade>()->GetItemByPlayerItemId<PlayerItemStore>(storeId);
  if (store) AddCards(*store, cards);
}
void StoreFacade::GetStoreProductsNonAlloc(EStoreIdentifier identifier, std::vector<Card>& cards) {
  ClearReservedCharacterRenderTexture();
  if (auto store = GetStoreByIdentifier(identifier)) AddCards(*store, cards);
}
void StoreFacade::AddCards(const PlayerItemStore& store, std::vector<Card>& cards) {
  UpdateProductRewardsCacheWithStoreProducts(store);
  for (const Product& product : GetActiveStoreProducts(store)) {
    if (auto card = FromStoreProduct(product)) cards.push_back(std::move(card));
  }
}

StoreFacade::Card StoreFacade::FindActiveStoreProductViewDataByEventId(const std::string& eventId) {
  ClearReservedCharacterRenderTexture();
  for (const Store& store : _storeService->GetAllStoresAsList()) {
    for (const Product& product : store->OriginalProducts()) {
      if (product->UniqueEventId == eventId && IsActive(*product)) return FromStoreProduct(product);
    }
  }
  return nullptr;
}

void StoreFacade::GetOfferListReverseLookup(const std::string& itemId, std::vector<Card>& offers) {
  ClearReservedCharacterRenderTexture();
  const Engine::Ref<GameItemService> catalogue = ServiceLookup();
  auto sellers = catalogue->GetCachedOffersByItemId(itemId);
  std::ranges::stable_sort(sellers, {}, &GameItemService::OfferIdWithPriority::Priority);
  const auto stores = _storeService->GetAllStoresAsList();
  std::vector<Card> waiting;  // cards without a reward table
  for (const auto& seller : sellers) {
    for (const Store& store : stores) {
      const auto product = store->TryGetProductByOfferId(seller.OfferId);
      if (!product || !StoreOffers::GetPlayerEvent(*product) || !StoreOffers::IsShown(*product)) continue;
      if (auto card = FromStoreProduct(product)) {
        if (!card->RewardInfoList) {
          card->IgnoreTryGetProductReward = true;
          waiting.push_back(card);
        }
        offers.push_back(std::move(card));
      }
      break;
    }
  }
  if (!waiting.empty()) GetRewardsForPendingProducts(std::move(waiting));
}

// ---- Creating a card

StoreFacade::Card StoreFacade::FromStoreProduct(const Product& storeProduct) {
  if (storeProduct->PromotionStoreProduct) return FromPromotion(storeProduct);
  if (!StoreOffers::IsKnown(storeProduct->BaseProduct(), storeProduct.get())) return nullptr;
  if (IsStoreProductTimeExpired(*storeProduct) && TutorialStatus::IsCompleted()) return nullptr;
  auto card = std::make_shared<StoreProductViewData>(storeProduct);
  SetupStoreProductViewData(*card);
  if (const auto offer = StoreOffers::GetEvent(*storeProduct)) SetupEventStoreProductViewData(*card, *offer);
  return card;
}

StoreFacade::Card StoreFacade::FromPromotion(const Product& storeProduct) const {
  const auto promotions = The<CharacterPromotionFacade>();
  const auto promotion = storeProduct->PromotionStoreProduct;
  auto card = std::make_shared<StoreProductViewData>(storeProduct);
  card->CanPurchaseFunc = [] { return true; };
  card->PurchaseProductAction = [promotions, promotion](Ended ended) {
    return promotions->PurchaseOffer(*promotion, std::move(ended));
  };
  card->Description = storeProduct->Description;
  card->ProductType = StoreProductType::PromotionProduct;
  card->DropCost = promotions->GetCost(promotion->PromotionLevel);
  card->PromotionProduct = promotion;
  card->RemainingPurchases = promotions->GetRemainingPurchases(storeProduct->PurchasesCount);
  card->RewardIconRule = ERewardIconRule::ShowDescription;
  card->IgnoreTryGetProductReward = true;
  return card;
}

static StoreProductType TypeOf(const GIBaseProduct& product) {
  if (product.IsForMoney()) return StoreProductType::TransactionProduct;
  return product.IsForItems() ? StoreProductType::ConversionProduct : StoreProductType::OfferwallProduct;
}

static std::string BackgroundOf(const StoreProduct& product) {
  struct : IAssetMapHolder {
    const StoreProduct* Product;
    const std::string& ItemName() const override { return Product->Tag; }
    const Quib::AssetMap& AssetsMap() const override { return Product->AssetsMap; }
  } holder;
  holder.Product = &product;
  return The<AssetFacade>()->GetMappedAssetEnginePath(holder, EAssetType::Background);
}

// Returns the only item that the product gives; null if it gives several.
static std::shared_ptr<GIBaseItem> RewardOf(const GIBaseProduct& product, const RewardInfoList* table) {
  const auto items = product.PurchasedItems();
  if (items.size() == 1) return The<GameItemFacade>()->GetGameItemById(items[0].ItemId);
  if (!table || table->Possible.size() + table->Guaranteed.size() != 1) return nullptr;
  const auto& drop = (table->Guaranteed.empty() ? table->Possible : table->Guaranteed)[0]->Drop;
  return drop ? std::dynamic_pointer_cast<GIBaseItem>(drop->GetGameItem()) : nullptr;
}

static void SetupOwned(StoreProductCard& card) {  // how many the player has of the card's reward
  const std::string id = card.RewardItem->Id();
  const auto characters = The<CharacterFacade>();
  const auto character =
      card.RewardItem->Type() == GameItemType::CharacterPiece ? characters->GetCharacterByCharPieceId(id) : nullptr;
  if (!character) {
    card.AmountOwned = The<InventoryFacade>()->GetItemQuantity(id);
    return;
  }
  card.AmountOwned = character->Pieces();
  card.MaxPossibleAmountOwned = character->PiecesNeeded();
  card.IsUnlockedCharacter = character->Unlocked();
  card.CharacterQuality = character->Quality();
  card.IsMaxQualityCharacter = character->Quality() >= characters->GetMaxQuality();
}

void StoreFacade::SetupStoreProductViewData(StoreProductViewData& card) {
  const Product storeProduct = card.Product;
  const auto product = storeProduct->BaseProduct();
  card.UniqueEventId = storeProduct->UniqueEventId;
  card.ProductId = product->Id();
  card.BackgroundAssetPath = BackgroundOf(*storeProduct);
  const auto text = [&](std::string_view keyType, EAssetType asset) {
    return Localized(LocalizationFacade::GetLocalizationKey(*product, storeProduct->Description, keyType, asset));
  };
  card.Name = text("TITLE", EAssetType::TitleKey);
  card.Description = text("DESCRIPTION", EAssetType::DescriptionKey);
  card.ItemName = product->Name();
  card.MainIconUrl = product->IconUrl();
  if (card.MainIconUrl.empty()) {
    card.MainIconAssetPath =
        The<AssetFacade>()->GetMappedAssetEnginePath(*product, EAssetType::Icon, "Assets/UI/Textures/Shop/");
  }
  card.ProductType = TypeOf(*product);
  card.IgnoreTryGetProductReward = card.ProductType == StoreProductType::OfferwallProduct;
  SetupPrice(card);

  const auto rewards = The<RewardsFacade>();
  card.RewardInfoList = rewards ? rewards->TryGetCachedProductInfo(card.ProductId) : nullptr;
  card.RewardItem = RewardOf(*product, card.RewardInfoList.get());
  const auto items = product->PurchasedItems();
  card.RewardAmount = items.empty() ? "" : std::to_string(items[0].Amount);
  if (card.RewardItem) SetupOwned(card);

  card.NotificationValue =
      NotificationBadgeManager::Instance().GetNotificationValue<ProductNotificationBadgeNode>(card.ProductId);
  card.CanPurchaseFunc = Engine::Bind(this, [this, storeProduct] { return CanPurchaseProduct(*storeProduct); });
  card.PurchaseProductAction = Engine::Bind(this, [this, storeProduct](Ended ended) {
    return TryPurchaseStoreProduct(storeProduct, false, std::move(ended));
  });
  card.IgnoreQuantityCap = product->IgnoreQuantityCap();
  card.IsVideoRewardOffer = storeProduct->IsVideoRewardOffer();
  if (const auto& store = storeProduct->Store) {
    card.StoreId = store->PlayerItemId;
    card.UseLegacyLayout = store->UseLegacyLayout;
  }
}

// If the price is a material, the text also says how much of it the player has: "12 / 30".
void StoreFacade::SetupPrice(StoreProductViewData& card) const {
  card.CostAmount = GetStoreProductCost(*card.Product);
  const Items price = GetPaymentItems(*card.Product->BaseProduct(), card.Product.get());
  if (price.empty()) return;
  card.CostItem = The<GameItemFacade>()->GetGameItemById(price[0].ItemId);
  if (!std::dynamic_pointer_cast<GIMaterial>(card.CostItem)) return;
  const int32_t owned = The<InventoryFacade>()->GetItemQuantity(price[0].ItemId);
  card.CostAmount =
      StringUtils::ToUnitPresentationCommaOnly(owned) + " / " + StoreProductViewData::WithCommas(card.CostAmount);
}

static std::string TextOn(const Merchandising& element) {
  return Localized(
      LocalizationFacade::GetLocalizationKey(&element, "DESCRIPTION", &element, EAssetType::DescriptionKey));
}

void StoreFacade::SetupEventStoreProductViewData(StoreProductViewData& card, const GIStoreOfferEvent& offer) {
  if (const auto events = The<LiveOpsEventFacade>()) {
    if (IsMobileStoreReady()) card.OriginalPrice = events->GetOriginalPriceByProduct(*card.Product->BaseProduct());
    card.RemainingPurchases = events->GetRemainingPurchases(*card.Product);
    card.GetOfferRemainingTimeFunc = card.Product->GetRemainingTimeFunc(events);
  }
  card.IsLimitedPurchase = card.RemainingPurchases > 0;
  card.DisplayTimer = offer.DisplayTimer();
  if (const auto badge = offer.GetMerchandising<StoreBadge>()) {
    card.BadgeAssetPath = The<AssetFacade>()->GetMerchandisingAsset(*badge, EAssetType::Model);
    card.BadgeText = TextOn(*badge);
  }
  if (const auto ribbon = offer.GetMerchandising<StoreRibbon>()) {
    card.RibbonAssetPath = The<AssetFacade>()->GetMerchandisingAsset(*ribbon, EAssetType::Icon);
    card.RibbonText = TextOn(*ribbon);
  }
  const StoreProductOffer& design = offer.StoreProductOffer();
  card.ShowSpecialButton = design.SpecialButton;
  card.RewardIconRule = design.RewardIconRule;
  card.CharacterModelId = design.CharacterOnCard;
  card.IsSpecialCharacterAnimation = design.IsSpecialCharacterAnimation;
  card.ShowCharacterModel = ReserveCharacterRenderTexture(card.ProductId, design.CharacterOnCard);
}

// ---- The character in 3D

bool StoreFacade::ReserveCharacterRenderTexture(const std::string& productId, const std::string& characterId) {
  if (characterId.empty()) return false;
  if (_reservedCharacterModelProduct.empty()) _reservedCharacterModelProduct = productId;
  return _reservedCharacterModelProduct == productId;
}

void StoreFacade::RequestLoadCharacterRenderTexture(const std::string& productId, const std::string& characterId,
                                                    bool isSpecialCharacterAnimation,
                                                    Engine::Callback<void(bool isShown)> onLoadFinished) {
  if (IsThisProductReservedForCharacterRenderTexture(productId)) {
    MessageRouter::RaiseMessage(
        RequestLoadCharModelMessage{std::move(onLoadFinished), characterId, true, isSpecialCharacterAnimation});
  } else if (onLoadFinished) {
    onLoadFinished(false);
  }
}
void StoreFacade::UnloadCharacterRenderTexture() { MessageRouter::RaiseMessage(RequestUnloadCharModelMessage()); }

// ---- The rewards of products

// Does nothing if the store's rewards are already loaded or being loaded.
void StoreFacade::UpdateProductRewardsCacheWithStoreProducts(const PlayerItemStore& store) {
  const auto rewards = The<RewardsFacade>();
  if (!rewards || !_loadedStores.insert(store.PlayerItemId).second) return;
  std::vector<std::string> unknown;
  for (const Product& product : GetActiveStoreProducts(store)) {
    const auto model = product->BaseProduct();
    if (!model || TypeOf(*model) == StoreProductType::OfferwallProduct) continue;
    if (!rewards->TryGetCachedProductInfo(product->ProductId)) unknown.push_back(product->ProductId);
  }
  if (unknown.empty()) return;
  ++_storesBeingLoaded;
  rewards->ListProductRewardInfos(unknown,
                                  Engine::Bind(this, [this](const RewardsFacade::Tables&) { HandleMainRewards(); }),
                                  Engine::Bind(this, [this, id = store.PlayerItemId] {
                                    _loadedStores.erase(id);
                                    HandleMainRewards();
                                  }));
}
void StoreFacade::HandleMainRewards() {
  --_storesBeingLoaded;
  OnMainRewardsLoaded.Raise();
}

void StoreFacade::GetRewardsForPendingProducts(std::vector<Card> cards) const {
  const auto rewards = The<RewardsFacade>();
  if (!rewards) return;
  std::vector<std::string> ids;
  for (const Card& card : cards) ids.push_back(card->ProductId);
  rewards->ListProductRewardInfos(ids, [cards = std::move(cards)](const RewardsFacade::Tables& tables) {
    for (const Card& card : cards) {
      auto table = tables.find(card->ProductId);
      if (table != tables.end()) card->UpdateRewardInfoList(table->second);
    }
  });
}

void StoreFacade::OnTutorialCheckUpdate(const TutorialFinishedMessage& message) {
  const auto rewards = The<RewardsFacade>();
  if (rewards && message.StepType == ETutorialStepType::Basics) rewards->ResetRewardInfoCache();
}

}  // namespace Quib
