#pragma once

#include "source/Features/Store/AppStore.h"
#include "source/Game/Services/IClientSubService.h"
#include "source/Game/Services/ServerAlarm.h"

namespace Quib {

class GameItemService;
class StoreService;

// Purchases at the device's app store. A payment stays unconfirmed there until the server has given the goods or
// finally refused them. Until then, the game requests them again and again, also after a restart.
class PurchasingStoreService : public IClientSubService {
 public:
  using PriceReferences = std::shared_ptr<GIExternalPriceReferences>;

  PurchasingStoreService(ClientServices& parent, Engine::Ref<GameItemService> gameItemService,
                         Engine::Ref<StoreService> storeService);
  // Ready at once, because the game starts without the app store, too.
  void Initialize() override { Status = EStatus::Ready; }
  void AfterInitialize() override;

  EStatus PurchasingServiceStatus() const { return _appStoreStatus; }
  void RetryInitialization();  // also sends the payments again that the server hasn't accepted yet
  // Returns the text from the app store; "Buy" if the price isn't known.
  std::string GetPrice(const PriceReferences& priceReferences) const;
  std::string GetDefaultBuyButtonText() const;

  // True if the player has paid for the product but hasn't received it, or if someone else still has to approve the
  // payment.
  bool IsPaid(const PriceReferences& priceReferences) const;

  // `callback` is called once. If it receives a payment, it has to call ConfirmPurchaseProduct or FinishLater.
  using PurchaseCallback = Engine::Callback<void(const MobilePurchase&)>;
  void PurchaseProduct(const PriceReferences& priceReferences, PurchaseCallback callback);
  void ConfirmPurchaseProduct(const MobilePurchase& purchase, bool hasGoods);  // false: the server never gives any
  void FinishLater(const MobilePurchase& purchase);

 private:
  struct Payment {
    MobilePurchase Purchase;
    bool IsBeingProcessed = true;  // a purchase or Finish is dealing with the payment
  };

  void Open();
  void HandleOpened(bool isOpen);
  void HandlePurchase(const MobilePurchase& purchase);
  void ReportFailure(const MobilePurchase& purchase) const;
  void FinishPayments();
  void Finish(Payment& payment);
  // Waits until the message doesn't interrupt the player.
  void ShowRefusal(const MobilePurchase& purchase, const PurchaseProductResult& refusal);
  std::optional<SkuLabelAndUsdAmount> PriceOf(const std::string& sku) const;

  EStatus _appStoreStatus = EStatus::Uninitialized;
  Engine::Owned<AppStore> _appStore;
  std::map<std::string, Payment> _unconfirmed;  // by transaction
  std::set<std::string> _confirmed;             // by transaction; the app store may report them once more
  std::set<std::string> _deferred;              // products whose payments wait for someone's approval
  std::string _sku;                             // the product that is being paid for
  PurchaseCallback _callback;                   // none: no payment is under way
  ServerAlarm _nextTry{Engine::Bind<&PurchasingStoreService::FinishPayments>(this)};
  Engine::Ref<GameItemService> _gameItemService;
  Engine::Ref<StoreService> _storeService;
};

}  // namespace Quib
