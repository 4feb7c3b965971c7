#pragma once

#include <optional>

#include "protocol/prices.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

ENUM(EExternalStoreType, AmazonAppStore = 0, AppleAppStore = 1, GoogleAppStore = 2, XsollaAppStore = 3);

struct EExternalStoreTypeUtils {
  static EExternalStoreType From(Client::TEExternalStoreType type);  // InvalidCastError for one that it doesn't know
};

// What a store calls a price, and how much that is.
struct SkuLabelAndUsdAmount {
  std::string SkuLabel;
  int32_t UsdAmount = 0;  // US cents
  bool operator==(const SkuLabelAndUsdAmount&) const = default;
};

// A price in money, as each store for apps has it.
class GIExternalPriceReferences
    : public CatalogueItem<Client::TExternalPriceReferences, GameItemType::ExternalPriceReferences, GIConfig> {
 public:
  std::optional<SkuLabelAndUsdAmount> TryGetSkuLabelAndUsdAmount(EExternalStoreType storeType) const;  // none: unknown

 protected:
  void Prepare() override;  // fails if it has a price for a store that the game doesn't know
};

}  // namespace Quib
