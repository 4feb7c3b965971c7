#include "source/Features/Store/PurchasingStoreService.h"

#include "engine/core/Log.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Features/Store/PlayerItemStore.h"
#include "source/Features/Store/ShopFacade.h"
#include "source/Features/Store/StoreMessages.h"
#include "source/Features/Store/StoreService.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"
#include "source/Game/Queue/ActionQueueCommands.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using enum EPurchaseFailureReason;

static const ClientServices::Entry<PurchasingStoreService> _entry(19);

PurchasingStoreService::PurchasingStoreService(ClientServices& parent, Engine::Ref<GameItemService> gameItemService,
                                               Engine::Ref<StoreService> storeService)
    : IClientSubService(parent), _gameItemService(std::move(gameItemService)), _storeService(std::move(storeService)) {}

// ---- The app store

void PurchasingStoreService::AfterInitialize() {
  _appStore = Engine::MakeOwned<AppStore>();
  _appStore->PurchaseEnded.Add(Engine::Bind<&PurchasingStoreService::HandlePurchase>(this));
  // A new catalogue may have other prices.
  _gameItemService->OnListModelsReceived.Add(Engine::Bind<&PurchasingStoreService::Open>(this));
  Open();
}

void PurchasingStoreService::Open() {
  std::vector<std::string> skus;
  for (const auto& model : _gameItemService->GetGameItemsByType(GameItemType::ExternalPriceReferences)) {
    const auto& price = dynamic_cast<const GIExternalPriceReferences&>(*model);
    if (auto sku = price.TryGetSkuLabelAndUsdAmount(AppStore::Type())) skus.push_back(sku->SkuLabel);
  }
  // While new prices are loading, the old ones can still be used.
  if (_appStoreStatus != EStatus::Ready) _appStoreStatus = EStatus::Requesting;
  _appStore->Open(skus, Engine::Bind<&PurchasingStoreService::HandleOpened>(this));
}

void PurchasingStoreService::HandleOpened(bool isOpen) {
  if (_appStoreStatus != EStatus::Ready) {  // if it was ready before, only the prices are new
    AnalyticsManager::Instance().TrackStoreEvent(
        {.Action = isOpen ? StoreAction::InitializationSuccess : StoreAction::InitializationFailed});
  }
  _appStoreStatus = isOpen ? EStatus::Ready : EStatus::Error;
  if (isOpen) Morvent::MessageRouter::RaiseMessage(PurchasingServiceInitializedMessage());
  FinishPayments();
}

void PurchasingStoreService::RetryInitialization() {
  if (_appStoreStatus == EStatus::Error) Open();
  if (_appStoreStatus == EStatus::Ready) FinishPayments();
}

std::string PurchasingStoreService::GetPrice(const PriceReferences& priceReferences) const {
  auto sku = priceReferences ? priceReferences->TryGetSkuLabelAndUsdAmount(AppStore::Type()) : std::nullopt;
  const AppStore::Price* price = sku && _appStore ? _appStore->PriceOf(sku->SkuLabel) : nullptr;
  return price && !price->Text.empty() ? price->Text : GetDefaultBuyButtonText();
}
std::string PurchasingStoreService::GetDefaultBuyButtonText() const { return Localized("ui_text_building_store_buy"); }

std::optional<SkuLabelAndUsdAmount> PurchasingStoreService::PriceOf(const std::string& sku) const {
  for (const auto& model : _gameItemService->GetGameItemsByType(GameItemType::ExternalPriceReferences)) {
    const auto& price = dynamic_cast<const GIExternalPriceReferences&>(*model);
    auto found = price.TryGetSkuLabelAndUsdAmount(AppStore::Type());
    if (found && found->SkuLabel == sku) return found;
  }
  return std::nullopt;
}

// ---- Paying

bool PurchasingStoreService::IsPaid(const PriceReferences& priceReferences) const {
  const auto price = priceReferences ? priceReferences->TryGetSkuLabelAndUsdAmount(AppStore::Type()) : std::nullopt;
  if (!price) return false;
  const auto pays = [&](const auto& payment) { return payment.second.Purchase.Sku == price->SkuLabel; };
  return _deferred.contains(price->SkuLabel) || std::ranges::any_of(_unconfirmed, pays);
}

void PurchasingStoreService::PurchaseProduct(const PriceReferences& priceReferences, PurchaseCallback callback) {
  auto price = priceReferences ? priceReferences->TryGetSkuLabelAndUsdAmount(AppStore::Type()) : std::nullopt;
  auto refuse = [&](EPurchaseFailureReason reason) {
    MobilePurchase refused{.StoreType = AppStore::Type(), .Sku = price ? price->SkuLabel : "", .FailureReason = reason};
    ReportFailure(refused);
    callback(refused);
  };
  if (_appStoreStatus != EStatus::Ready) return refuse(PurchasingUnavailable);
  if (!price || price->SkuLabel.empty()) return refuse(ProductUnavailable);
  // A player who has paid for this product, but hasn't received it yet, must not pay or ask for approval again.
  const bool isPaid = IsPaid(priceReferences);
  if (isPaid) FinishPayments();
  if (isPaid || _callback) return refuse(ExistingPurchasePending);
  _sku = price->SkuLabel;
  _callback = std::move(callback);
  _appStore->Buy(_sku);
}

void PurchasingStoreService::HandlePurchase(const MobilePurchase& purchase) {
  const bool isPaid = purchase.Success && !purchase.PurchaseDeferred;
  const bool canBeConfirmed = isPaid && !purchase.Transaction.empty();
  if (_confirmed.contains(purchase.Transaction)) return _appStore->Confirm(purchase.Transaction);
  // The same payment was reported twice, or was reported as deferred after it was paid.
  if (_unconfirmed.contains(purchase.Transaction)) return;
  if (canBeConfirmed) _unconfirmed.emplace(purchase.Transaction, Payment{purchase});
  if (purchase.PurchaseDeferred) {
    _deferred.insert(purchase.Sku);
  } else {
    _deferred.erase(purchase.Sku);
  }
  if (!purchase.Success) ReportFailure(purchase);
  if (_callback && _sku == purchase.Sku) {
    // Tracked only now, not at each later start, when the app store reports the payment again.
    if (purchase.PurchaseDeferred) The<ShopFacade>()->TrackShopEvent("transaction_deferred", purchase.Transaction);
    std::exchange(_callback, {})(purchase);
  } else if (isPaid) {
    FinishLater(purchase);
    FinishPayments();
  }
}

void PurchasingStoreService::ReportFailure(const MobilePurchase& purchase) const {
  auto price = PriceOf(purchase.Sku);
  FailedStorePayment failed;
  failed.StoreSku = purchase.Sku;
  failed.TransactionId = purchase.Transaction;
  failed.IsoCurrencyCode = purchase.CurrencyCode;
  failed.LocalizedPrice = purchase.LocalizedPrice;
  failed.SkuLabel = purchase.Sku;
  failed.UsdAmount = price ? price->UsdAmount : 0;
  failed.FailureReason = Engine::EnumName(purchase.FailureReason.value_or(EPurchaseFailureReason::Unknown));
  failed.ErrorCode = purchase.ErrorCode;
  failed.ErrorMessage = purchase.ErrorMessage;
  const auto events =
      _parent.Get<InventoryService>()->GetItemsByType<PlayerItemLiveOpsEvent>(EPlayerItemType::LiveOpsEvent);
  failed.IsLiveOpsActive = std::ranges::any_of(
      events, [](const auto& event) { return event->GetCurrentState() == ELiveOpsEventState::Started; });
  const auto store = _storeService->GetStoreByName("iap");
  failed.StoreVersion = store ? std::to_string(store->Version()) : "";
  AnalyticsManager::Instance().TrackSysPaymentError(failed);
}

// Remembers the payments whose end was reported to analytics or shown to the player. They are stored, because the app
// store may report them again after a restart. Returns false if this one was already among them.
static bool RememberReported(const std::string& transaction) {
  using Preferences = PlayerPrefsPersistenceService;
  constexpr const char* key = "ToldPayments";
  constexpr size_t maximum = 100;
  auto reported = Preferences::GetObject<std::vector<std::string>>(key);
  if (std::ranges::find(reported, transaction) != reported.end()) return false;
  if (reported.size() >= maximum) reported.erase(reported.begin());
  reported.push_back(transaction);
  Preferences::SetObject(key, reported);
  Preferences::Save();
  return true;
}

void PurchasingStoreService::ConfirmPurchaseProduct(const MobilePurchase& purchase, bool hasGoods) {
  if (purchase.Transaction.empty()) return;
  _appStore->Confirm(purchase.Transaction);
  _unconfirmed.erase(purchase.Transaction);
  _confirmed.insert(purchase.Transaction);
  if (!hasGoods) return void(RememberReported(purchase.Transaction));  // no revenue to report
  auto price = PriceOf(purchase.Sku);
  if (!price) {
    return Engine::Log::Error("Price reference product Id not found for store type " +
                              Engine::EnumName(purchase.StoreType));
  }
  if (!RememberReported(purchase.Transaction)) return;
  StorePayment payment;
  payment.StoreSku = purchase.Sku;
  payment.TransactionId = purchase.Transaction;
  payment.IsoCurrencyCode = purchase.CurrencyCode;
  payment.LocalizedPrice = purchase.LocalizedPrice;
  payment.SkuLabel = price->SkuLabel;
  payment.UsdAmount = price->UsdAmount;
  AnalyticsManager::Instance().TrackStorePurchase(Engine::EnumName(purchase.StoreType), payment);
}

// ---- Goods that are paid for, but not delivered

void PurchasingStoreService::FinishLater(const MobilePurchase& purchase) {
  auto payment = _unconfirmed.find(purchase.Transaction);
  if (payment == _unconfirmed.end()) return;
  payment->second.IsBeingProcessed = false;
  _nextTry.Set(0);  // always the same time, long past: so the alarm goes off after a pause, which grows up to a minute
}

void PurchasingStoreService::FinishPayments() {
  for (auto next = _unconfirmed.begin(); next != _unconfirmed.end();) {
    Payment& payment = next++->second;  // Finish may remove the payment, so `next` has moved on
    if (!payment.IsBeingProcessed) Finish(payment);
  }
}

void PurchasingStoreService::Finish(Payment& payment) {
  const auto price = PriceOf(payment.Purchase.Sku);  // empty: the product is no longer sold
  payment.IsBeingProcessed = true;
  _storeService->ConfirmPendingPurchaseTransactionProduct(
      payment.Purchase, price ? price->UsdAmount : 0,
      Engine::Bind(this, [this, purchase = payment.Purchase](const PurchaseProductResult& result) {
        if (!result.IsSettled) return FinishLater(purchase);
        result.Success ? ConfirmPurchaseProduct(purchase, true) : ShowRefusal(purchase, result);
      }));
}

// The player may have read that the goods will come. If the game ends before this message is shown, the next start
// requests the goods again.
void PurchasingStoreService::ShowRefusal(const MobilePurchase& purchase, const PurchaseProductResult& refusal) {
  const auto show = [this, purchase, refusal] {
    if (RememberReported(purchase.Transaction)) _storeService->ShowRefusal(refusal);
    ConfirmPurchaseProduct(purchase, false);
  };
  The<QueueService>()->Enqueue(std::make_shared<PatientCallbackCommand>(Engine::Bind(this, show)));
}

}  // namespace Quib
