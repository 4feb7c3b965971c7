#pragma once

#include "source/Features/Store/PurchaseResults.h"

namespace Quib {

// The device's app store. A payment comes until it is confirmed, also at later starts.
class AppStore : public Engine::Object {
 public:
  struct Price {
    std::string Text;  // as the app store writes it
    double Amount = 0;
    std::string Currency;  // its ISO code
  };

  Engine::Event<const MobilePurchase&> Answered;  // a payment, or why there is none

  AppStore();
  static EExternalStoreType Type();
  // Learns the prices, after which payments come. The answer: whether it can be reached.
  void Open(const std::vector<std::string>& skus, Engine::Callback<void(bool)> opened);
  const Price* PriceOf(const std::string& sku) const;  // null: the product isn't sold
  void Buy(const std::string& sku);
  void Confirm(const std::string& transaction);  // the store can forget the payment

  // ---- Called by the app store, on any thread

  void OnPaid(const std::string& sku, const std::string& transaction, const std::string& receipt);
  void OnDeferred(const std::string& sku, const std::string& transaction);  // the payment has yet to be allowed
  void OnFailed(const std::string& sku, const std::string& reason, const std::string& errorCode,
                const std::string& errorMessage);

 private:
  void Answer(MobilePurchase purchase);

  std::map<std::string, Price> _prices;  // by SKU
  bool _isOpen = false;
  std::vector<MobilePurchase> _early;  // came before the prices
  DESCRIBED(AppStore)
};

}  // namespace Quib
