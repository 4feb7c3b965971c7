#pragma once

#include "protocol/store_products.h"
#include "source/Game/Catalogue/Models/GIBaseProduct.h"
#include "source/Game/Catalogue/Models/GIPaymentItemCurve.h"

namespace Quib {

// A product that is paid for with the player's items, or by watching a video.
class GIConversionProduct
    : public CatalogueItem<Client::TConversionProduct, GameItemType::ConversionProduct, GIBaseProduct> {
 public:
  const GIPaymentItemCurve& PaymentItemCurve() const { return _paymentItemCurve; }  // by purchase, from the first on
  bool IgnoreQuantityCap() const override;
  bool IsForItems() const override { return true; }
  bool AllowAds() const override { return Data().AllowAds; }
  std::string ToString() const override;

 protected:
  void Prepare() override { _paymentItemCurve = GIPaymentItemCurve(Data().PaymentItemsCurve); }

 private:
  GIPaymentItemCurve _paymentItemCurve;
};

// A product that is paid for with money, at the device's store.
class GITransactionProduct
    : public CatalogueItem<Client::TTransactionProduct, GameItemType::TransactionProduct, GIBaseProduct> {
 public:
  bool IsForMoney() const override { return true; }
  const std::string& PriceSku() const { return Data().PriceReference; }                  // a GIExternalPriceReferences
  const std::string& OriginalPriceSku() const { return Data().OriginalPriceReference; }  // struck through; "": none
};

// A card that leads to the offers of advertisers.
class GIOfferwallProduct
    : public CatalogueItem<Client::TAdvertisingProduct, GameItemType::OfferwallProduct, GIBaseProduct> {
 public:
  GameItemType Type() const override { return GameItemType::TransactionProduct; }
};

}  // namespace Quib
