#include "source/Features/Store/AppStore.h"

#include "engine/core/Time.h"
#include "engine/device/Bridge.h"
#include "engine/device/Device.h"

namespace Quib {

using Engine::Bridge;

DESCRIBE(AppStore, Engine::Object, OnPaid, OnDeferred, OnFailed);

AppStore::AppStore() { Bridge::Listen("Store", this); }

EExternalStoreType AppStore::Type() {
  switch (Engine::Device().Platform) {
    case Engine::Platform::Android:
      return EExternalStoreType::GoogleAppStore;
    case Engine::Platform::Ios:
      return EExternalStoreType::AppleAppStore;
    case Engine::Platform::Windows:
    case Engine::Platform::MacOs:
    case Engine::Platform::Editor:
      return EExternalStoreType::XsollaAppStore;
    default:
      throw Engine::Error("Unexpected store type for RuntimePlatform.");
  }
}

void AppStore::Open(const std::vector<std::string>& skus, Engine::Callback<void(bool)> opened) {
  auto handlePrices = [this, opened = std::move(opened)](const Engine::Any& prices) {
    if (auto* newPrices = prices.As<Engine::ValueMap>()) {
      for (const auto& [sku, price] : *newPrices) {
        _prices[sku] = {price["text"].ToText(), price["amount"].ToNumber(), price["currency"].ToText()};
      }
    }
    _isOpen |= !prices.IsNone();  // if new prices can't be loaded, the old ones stay
    opened(_isOpen);
    for (MobilePurchase& purchase : std::exchange(_early, {})) RaisePurchaseEnded(std::move(purchase));
  };
  Bridge::CallAsync("Store.Open", {Engine::Any(Engine::ValueList(skus.begin(), skus.end()))},
                    Engine::Bind(this, std::move(handlePrices)));
}

const AppStore::Price* AppStore::PriceOf(const std::string& sku) const {
  auto price = _prices.find(sku);
  return price == _prices.end() ? nullptr : &price->second;
}

void AppStore::Buy(const std::string& sku) { Bridge::Call("Store.Buy", {sku}); }
void AppStore::Confirm(const std::string& transaction) { Bridge::Call("Store.Confirm", {transaction}); }

// ---- Responses of the app store

void AppStore::OnPaid(const std::string& sku, const std::string& transaction, const std::string& receipt) {
  RaisePurchaseEnded({.Success = true, .Sku = sku, .Receipt = receipt, .Transaction = transaction});
}
void AppStore::OnDeferred(const std::string& sku, const std::string& transaction) {
  RaisePurchaseEnded({.Success = true, .Sku = sku, .Transaction = transaction, .PurchaseDeferred = true});
}
void AppStore::OnFailed(const std::string& sku, const std::string& reason, const std::string& errorCode,
                        const std::string& errorMessage) {
  RaisePurchaseEnded(
      {.Sku = sku,
       .FailureReason = Engine::EnumValue<EPurchaseFailureReason>(reason).value_or(EPurchaseFailureReason::Unknown),
       .ErrorCode = errorCode,
       .ErrorMessage = errorMessage});
}

void AppStore::RaisePurchaseEnded(MobilePurchase purchase) {
  Engine::RunOnMainThread(Engine::Bind(this, [this, purchase = std::move(purchase)]() mutable {
    if (!_isOpen) return _early.push_back(std::move(purchase));
    purchase.StoreType = Type();
    if (const Price* price = PriceOf(purchase.Sku)) {
      purchase.CurrencyCode = price->Currency;
      purchase.LocalizedPrice = price->Amount;
    }
    PurchaseEnded.Raise(purchase);
  }));
}

}  // namespace Quib
