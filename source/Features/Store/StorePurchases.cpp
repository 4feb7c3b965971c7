// The current purchase, from the tap to the goods.

#include "client/ServiceResponse.h"
#include "engine/core/Log.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Rewards/RewardPopupFacade.h"
#include "source/Features/Rewards/RewardSystemHelper.h"
#include "source/Features/Rewards/RewardsStates.h"
#include "source/Features/Store/PurchasingStoreService.h"
#include "source/Features/Store/ShopFacade.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Features/Store/StoreLinkFacade.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Features/Store/StoreResultHandler.h"
#include "source/Features/Store/StoreService.h"
#include "source/Game/Catalogue/LocalizationFacade.h"
#include "source/Game/Catalogue/Models/GIProducts.h"
#include "source/Game/Inventory/MissingItems.h"
#include "source/Game/Screens/InAppMessageInterstitial.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;

// ---- The app store

bool StoreFacade::IsPaid(const StoreProduct& storeProduct) const {
  const auto product = std::dynamic_pointer_cast<GITransactionProduct>(storeProduct.BaseProduct());
  return product && _mobileStoreService->IsPaid(_storeService->GetPriceTier(product->PriceSku()));
}
bool StoreFacade::IsMobileStoreReady() const {
  return _mobileStoreService->PurchasingServiceStatus() == EStatus::Ready;
}
void StoreFacade::CheckPurchaseServiceInitialization() { _mobileStoreService->RetryInitialization(); }
std::string StoreFacade::GetDefaultBuyButtonText() const { return _mobileStoreService->GetDefaultBuyButtonText(); }

// ---- Starting a purchase

bool StoreFacade::TryPurchaseStoreProduct(const Product& storeProduct, bool purchasedFromInterstitial,
                                          Ended onPurchaseEnded,
                                          Engine::Callback<void(Engine::Callback<void()>)> onBeforePurchaseFinish) {
  Purchase purchase;
  purchase.Product = storeProduct->BaseProduct();
  purchase.StoreProduct = storeProduct;
  purchase.Multiplier = int16_t(std::exchange(storeProduct->Multiplier, 1));
  purchase.FromInterstitial = purchasedFromInterstitial;
  purchase.OnEnded = std::move(onPurchaseEnded);
  purchase.OnBeforeFinish = std::move(onBeforePurchaseFinish);
  return Begin(std::move(purchase));
}

bool StoreFacade::TryPurchaseQVTProduct(const std::string& messageId, std::shared_ptr<GIBaseProduct> product,
                                        Ended onPurchaseEnded,
                                        Engine::Callback<void(Engine::Callback<void()>)> refreshOffer) {
  if (messageId.empty()) {
    Engine::Log::Error("Could not buy ConversionProduct because the 'qvtMessageId' is null!");
    return false;
  }
  Purchase purchase;
  purchase.Product = std::move(product);
  purchase.MessageId = messageId;
  purchase.FromInterstitial = true;
  purchase.OnEnded = std::move(onPurchaseEnded);
  purchase.RefreshOffer = std::move(refreshOffer);
  return Begin(std::move(purchase));
}

bool StoreFacade::PurchaseGIConversionProduct(std::shared_ptr<GIConversionProduct> product) {
  Purchase purchase;
  purchase.Product = std::move(product);
  return Begin(std::move(purchase));
}

bool StoreFacade::Begin(Purchase purchase) {
  if (_purchase || !CanBegin(purchase)) return false;
  CurrentProduct = purchase.Product;
  const bool isForItems = purchase.Product->IsForItems();
  if (isForItems && !EnsureCanPay(purchase)) return false;
  if (purchase.StoreProduct) {
    The<ShopFacade>()->TrackShopEvent("click_buy", "", purchase.Product->Id(),
                                      _storeService->GetProductCost(*purchase.StoreProduct));
  }
  _purchase = std::make_unique<PurchaseTransactionResult>();
  if (purchase.StoreProduct || purchase.MessageId.empty()) _purchase->Lock = UIManagerUtils::Lock(true);
  _purchase->Purchase = std::move(purchase);
  if (isForItems) {
    auto endPurchase = [this](const PurchaseProductResult& result, const Crate& crate) {
      const auto ended = std::exchange(_purchase, nullptr);
      OnConversionProductPurchased(ended->Purchase, result, crate);
    };
    _storeService->PurchaseConversionProduct(_purchase->Purchase, Engine::Bind(this, std::move(endPurchase)));
  } else {
    _storeService->StartPurchaseTransactionProduct(_purchase->Purchase,
                                                   Engine::Bind<&StoreFacade::StartPurchaseCallback>(this));
  }
  return true;
}

bool StoreFacade::CanBegin(const Purchase& purchase) const {
  if (!purchase.Product) {
    Engine::Log::Error(
        "Could not buy ConversionProduct by StoreOffer! StoreProduct is not associated with any GIConversionProduct! "
        "StoreProduct.Id = '" +
        (purchase.StoreProduct ? purchase.StoreProduct->UniqueEventId : "") + "'");
    return false;
  }
  const bool isForMoney = purchase.Product->IsForMoney();
  if (isForMoney && purchase.StoreProduct && !purchase.StoreProduct->Store) {
    Engine::Log::Error("Could not found 'PlayerItemStore' by product!\nName:" + purchase.Product->Name() +
                       "\nId:" + purchase.Product->Id());
    return false;
  }
  return isForMoney || purchase.Product->IsForItems();
}

// If the player can't pay, this shows where to get the missing items.
bool StoreFacade::EnsureCanPay(const Purchase& purchase) const {
  Items price = GetPaymentItems(*purchase.Product, purchase.StoreProduct.get());
  for (auto& item : price) item.Amount *= purchase.Multiplier;
  if (CanPurchase(price)) return true;
  auto storeLink = purchase.StoreProduct ? nullptr : The<StoreLinkFacade>();
  if (storeLink && storeLink->NeedLinkToStore(price)) {
    storeLink->LinkToStore(price);
  } else {
    MissingItems::Find(price);
  }
  if (purchase.StoreProduct) The<ShopFacade>()->TrackShopEvent("not_enough_resources");
  return false;
}

// The video has paid already, so the goods are given even if another purchase is under way.
void StoreFacade::PurchaseStoreProductWithAds(const Product& storeProduct, const Client::ParsedServiceResponse& claim,
                                              Ended onPurchaseEnded) {
  Purchase purchase;
  purchase.Product = storeProduct->BaseProduct();
  purchase.StoreProduct = storeProduct;
  purchase.OnEnded = std::move(onPurchaseEnded);
  // The server has given the goods, but the catalogue doesn't know them, so they can't be shown.
  if (!purchase.Product) return;
  _storeService->OnPurchaseConversionProductByAdsParsedResponse(
      purchase, claim, Engine::Bind(this, [this, purchase](const PurchaseProductResult& result, const Crate& crate) {
        OnConversionProductPurchased(purchase, result, crate);
      }));
}

// ---- Paid with money, step by step

void StoreFacade::StartPurchaseCallback(const PurchaseProductResult& started) {
  _purchase->ServiceResult = started;
  if (!started.Success) return OnTransactionProductPurchased();
  const auto& product = dynamic_cast<const GITransactionProduct&>(*_purchase->Purchase.Product);
  _mobileStoreService->PurchaseProduct(_storeService->GetPriceTier(product.PriceSku()),
                                       Engine::Bind<&StoreFacade::PurchaseProductCallback>(this));
}

void StoreFacade::PurchaseProductCallback(const MobilePurchase& payment) {
  _purchase->MobilePurchaseResult = payment;
  if (!payment.Success || payment.PurchaseDeferred) return OnTransactionProductPurchased();
  _storeService->FinishPurchaseTransactionProduct(*_purchase, Engine::Bind<&StoreFacade::EndPurchaseCallback>(this));
}

void StoreFacade::EndPurchaseCallback(const PurchaseProductResult& finished) {
  MobilePurchase& payment = *_purchase->MobilePurchaseResult;
  if (finished.IsSettled) {
    _mobileStoreService->ConfirmPurchaseProduct(payment, finished.Success);
  } else {
    _mobileStoreService->FinishLater(payment);
    // The server has refused: a message says that the player has paid, and that the goods will come.
    if (finished.GenericCode == 0) payment.FailureReason = EPurchaseFailureReason::DuplicateTransaction;
  }
  _purchase->ServiceFinishResult = finished;
  OnTransactionProductPurchased();
}

void StoreFacade::OnTransactionProductPurchased() {
  const auto result = std::exchange(_purchase, nullptr);
  const auto& payment = result->MobilePurchaseResult;
  OnProductPurchased(result->Purchase, result->Success());
  if (payment && payment->PurchaseDeferred) return;  // the goods are given when the payment is allowed
  StoreResultHandler::HandleTransactionResult(*result, IsMobileStoreReady());
  const std::string transaction = payment && !payment->Transaction.empty() ? payment->Transaction : "NO_DATA";
  if (result->Success()) {
    InAppMessageInterstitial::TriggerIapPurchase(transaction);
    The<ShopFacade>()->TrackShopEvent("transaction_success");
  } else {
    The<ShopFacade>()->TrackShopEvent("transaction_fail", transaction);
  }
  The<ShopFacade>()->UpdateStoreContext();
  if (result->Success()) ShowPurchased(result->Purchase, result->ServiceFinishResult->RequestItemDrops);
}

// ---- Paid with items

void StoreFacade::OnConversionProductPurchased(const Purchase& purchase, const PurchaseProductResult& result,
                                               const Crate& crate) {
  OnProductPurchased(purchase, result.Success);
  StoreResultHandler::HandleConversionResult(result, crate);
  if (result.Success) {
    InAppMessageInterstitial::Trigger(
        InAppMessageInterstitial::InAppMessagePlacement::ConversionProductPurchaseSuccess);
  }
  The<ShopFacade>()->TrackShopEvent(result.Success ? "conversion_success" : "conversion_fail",
                                    result.LogId.empty() ? "NO_DATA" : result.LogId);
  The<ShopFacade>()->UpdateStoreContext();
  // A crate is opened instead of being shown.
  if (result.Success && !crate) ShowPurchased(purchase, result.RequestItemDrops);
}

// ---- After the purchase

void StoreFacade::OnProductPurchased(const Purchase& purchase, bool isBought) {
  if (isBought) {
    OnPurchaseSuccess.Raise();
  } else if (UIManagerUtils::IsAtUIState(RewardsStates::REWARD_SYSTEM_POPUP)) {
    UIManager::Instance().DisableLayer(UILayerConstants::REWARD_SYSTEM_LAYER);
  }
  purchase.OnEnded(isBought);
}

void StoreFacade::ShowPurchased(const Purchase& purchase, const GIItemDropEntity::List& drops) const {
  auto shown = GetPurchasedData(*purchase.Product, drops);
  UIManager::Instance().ChangeState(RewardsStates::REWARD_SYSTEM_POPUP,
                                    RewardSystemHelper::ConvertFromStorePurchaseData(*shown, purchase.Multiplier));
}

std::shared_ptr<StorePurchasedItemGroupData> StoreFacade::GetPurchasedData(const GIBaseProduct& product,
                                                                           const GIItemDropEntity::List& drops) const {
  const std::string title = LocalizationFacade::GetLocalizationKey(product, "", "TITLE", EAssetType::TitleKey);
  StorePurchasedItemGroupData::CharacterList characters;
  StorePurchasedItemGroupData::MaterialList materials, duplicatedPromotions;
  auto rewards = The<RewardPopupFacade>();
  for (const auto& drop : drops) {
    if (rewards) rewards->AddIntoPurchasedList(drop, characters, materials, duplicatedPromotions);
  }
  return std::make_shared<StorePurchasedItemGroupData>(
      Localized(title), product.HasSpecialReveal(), std::move(characters), std::move(materials), "",
      product.HashReference(), product.Id(), std::move(duplicatedPromotions));
}

}  // namespace Quib
