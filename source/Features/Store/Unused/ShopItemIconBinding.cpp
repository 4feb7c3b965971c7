#include "source/Features/Store/Unused/ShopItemIconBinding.h"

#include "source/Features/Store/PlayerItemStore.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ShopItemIconBinding, BundleRawImageBinding);

void ShopItemIconBinding::SetValue(const Engine::Any& value) {
  const auto* store = value.As<PlayerItemStore>();
  BundleRawImageBinding::SetValue(store ? The<AssetFacade>()->GetStoreIconPath(store->Name()) : Engine::Any());
}

}  // namespace Quib
