#pragma once

#include "source/Features/Store/PurchaseResults.h"

namespace Quib {

// The device's app store. It reports a payment again and again, also after restarts of the game, until the payment is
// confirmed; a deferred one until it is paid or has failed. Meanwhile the game doesn't sell that product again.
class AppStore : public Engine::Object {
 public:
  struct Price {
    std::string Text;  // as the app store writes it
    double Amount = 0;
    std::string Currency;  // its ISO code
  };

  Engine::Event<const MobilePurchase&> PurchaseEnded;  // a payment, or the reason why there is none

  AppStore();
  static EExternalStoreType Type();
  // Loads the prices; after that payments may be reported. `opened` receives whether the app store can be reached.
  void Open(const std::vector<std::string>& skus, Engine::Callback<void(bool)> opened);
  const Price* PriceOf(const std::string& sku) const;  // null: the app store doesn't sell the product
  void Buy(const std::string& sku);
  void Confirm(const std::string& transaction);  // the store can forget the payment

  // ---- Called by the app store, on any thread

  void OnPaid(const std::string& sku, const std::string& transaction, const std::string& receipt);
  // Someone else, such as a parent, still has to approve the payment. If that person refuses, it has failed.
  void OnDeferred(const std::string& sku, const std::string& transaction);
  void OnFailed(const std::string& sku, const std::string& reason, const std::string& errorCode,
                const std::string& errorMessage);

 private:
  void RaisePurchaseEnded(MobilePurchase purchase);

  std::map<std::string, Price> _prices;  // by SKU
  bool _isOpen = false;
  std::vector<MobilePurchase> _early;  // reported before the prices were known
  DESCRIBED(AppStore)
};

}  // namespace Quib
