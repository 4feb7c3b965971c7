#include "source/Game/Catalogue/Models/GIExternalPriceReferences.h"

#include "protocol/purchase_log.h"

namespace Quib {

EExternalStoreType EExternalStoreTypeUtils::From(Client::TEExternalStoreType type) {
  if (int32_t(type) < 0 || type > Client::TEExternalStoreType::XSOLLA_APP_STORE) {
    throw Engine::InvalidCastError("Couldn't cast TExternalStoreType to ExternalStoreType. Code: " +
                                   std::to_string(int32_t(type)));
  }
  return EExternalStoreType(type);
}

void GIExternalPriceReferences::Prepare() {
  for (const auto& [type, _] : Data().ExternalPriceReferencesMap) EExternalStoreTypeUtils::From(type);
}

std::optional<SkuLabelAndUsdAmount> GIExternalPriceReferences::TryGetSkuLabelAndUsdAmount(
    EExternalStoreType storeType) const {
  const auto& prices = Data().ExternalPriceReferencesMap;
  auto price = prices.find(Client::TEExternalStoreType(storeType));
  if (price == prices.end()) return std::nullopt;
  return SkuLabelAndUsdAmount{price->second.SkuLabel, price->second.UsdAmount};
}

}  // namespace Quib
