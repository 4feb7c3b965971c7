#pragma once

#include <optional>

#include "protocol/prices.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

ENUM(EExternalStoreType, AmazonAppStore = 0, AppleAppStore = 1, GoogleAppStore = 2, XsollaAppStore = 3);

struct EExternalStoreTypeUtils {
  static EExternalStoreType From(Client::TEExternalStoreType type);  // throws InvalidCastError if it is unknown
};

// The name of a price in a store, and its amount.
struct SkuLabelAndUsdAmount {
  std::string SkuLabel;
  int32_t UsdAmount = 0;  // US cents
  bool operator==(const SkuLabelAndUsdAmount&) const = default;
};

// A price in money, for each app store.
class GIExternalPriceReferences
    : public CatalogueItem<Client::TExternalPriceReferences, GameItemType::ExternalPriceReferences, GIConfig> {
 public:
  std::optional<SkuLabelAndUsdAmount> TryGetSkuLabelAndUsdAmount(EExternalStoreType storeType) const;  // empty: unknown

 protected:
  void Prepare() override;  // throws for a store that the game doesn't know
};

}  // namespace Quib
