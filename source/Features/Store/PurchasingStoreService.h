#pragma once

#include "source/Features/Store/AppStore.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

class GameItemService;
class StoreService;

// What players pay for at the device's app store. A payment stays unconfirmed there until the server has given the goods:
// whatever ends the game before, the next start finishes it.
class PurchasingStoreService : public IClientSubService {
 public:
  using PriceReferences = std::shared_ptr<GIExternalPriceReferences>;

  PurchasingStoreService(ClientServices& parent, Engine::Ref<GameItemService> gameItemService,
                         Engine::Ref<StoreService> storeService);
  void Initialize() override { Status = EStatus::Ready; }  // the game starts without the app store
  void AfterInitialize() override;

  EStatus PurchasingServiceStatus() const { return _appStoreStatus; }
  void RetryInitialization();  // and tries the payments again that the server has not taken yet
  std::string GetPrice(
      const PriceReferences& priceReferences) const;  // as the app store writes it; else the usual text
  std::string GetDefaultBuyButtonText() const;

  // Answers once. Who is told of a payment confirms it, or leaves it to be finished later.
  using Answered = Engine::Callback<void(const MobilePurchase&)>;
  void PurchaseProduct(const PriceReferences& priceReferences, Answered answered);
  void ConfirmPurchaseProduct(const MobilePurchase& purchase);
  void FinishLater(const MobilePurchase& purchase);

 private:
  struct Payment {
    MobilePurchase Purchase;
    bool IsInHand = true;  // the payment is about to be finished
  };

  void Open();
  void HandleOpened(bool isOpen);
  void TakeAnswer(const MobilePurchase& purchase);
  void TellFailure(const MobilePurchase& purchase) const;
  void FinishPayments();
  void Finish(Payment& payment);
  std::optional<SkuLabelAndUsdAmount> PriceOf(const std::string& sku) const;

  EStatus _appStoreStatus = EStatus::Uninitialized;
  Engine::Owned<AppStore> _appStore;
  std::map<std::string, Payment> _unconfirmed;  // by transaction
  std::set<std::string> _confirmed;             // transactions; the app store may tell of them once more
  std::string _sku;                             // that is being paid for
  Answered _answered;                           // none: nobody pays
  Engine::Ref<GameItemService> _gameItemService;
  Engine::Ref<StoreService> _storeService;
};

}  // namespace Quib
