#pragma once

#include "source/Features/Store/PurchaseResults.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

// The device's app store: its prices, and the payments there.
class PurchasingStoreService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  using PriceReferences = std::shared_ptr<GIExternalPriceReferences>;

  EStatus PurchasingServiceStatus() const {  // of the app store: the game starts without it
    Engine::NotBuilt("PurchasingStoreService::PurchasingServiceStatus");
  }
  void RetryInitialization() {  // unless it is under way
    Engine::NotBuilt("PurchasingStoreService::RetryInitialization");
  }
  std::string GetPrice(
      const PriceReferences& /*priceReferences*/) const {  // as the app store writes it; else the usual text
    Engine::NotBuilt("PurchasingStoreService::GetPrice");
  }
  std::string GetDefaultBuyButtonText() const { Engine::NotBuilt("PurchasingStoreService::GetDefaultBuyButtonText"); }
  // Answers once. What is paid stays unconfirmed until the server has given the goods.
  void PurchaseProduct(const PriceReferences& /*priceReferences*/,
                       Engine::Callback<void(const MobilePurchase&)> /*answered*/) {
    Engine::NotBuilt("PurchasingStoreService::PurchaseProduct");
  }
  void ConfirmPurchaseProduct(const MobilePurchase& /*purchase*/) {
    Engine::NotBuilt("PurchasingStoreService::ConfirmPurchaseProduct");
  }
};

}  // namespace Quib
