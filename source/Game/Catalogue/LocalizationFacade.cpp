#include "source/Game/Catalogue/LocalizationFacade.h"

#include "framework/Locator/ServiceFactory.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/Models/GIBaseProduct.h"

namespace Quib {

static std::string PathOf(const IAssetMapHolder& holder, EAssetType assetType) {
  return Glidan::ServiceFactory::Instance().Resolve<AssetFacade>()->GetMappedAssetEnginePath(holder, assetType);
}

std::string LocalizationFacade::GetLocalizationKey(const ILocalizableItem* item, std::string_view keyType,
                                                   const IAssetMapHolder* holder, EAssetType assetType) {
  std::string key = item ? item->GetLocalizationKey(keyType) : "";
  if (key.empty() && holder) key = PathOf(*holder, assetType);
  return key.empty() && holder ? holder->AssetsMap()[assetType] : key;
}

std::string LocalizationFacade::GetLocalizationKey(const GIBaseProduct& product, const std::string& description,
                                                   std::string_view keyType, EAssetType assetType) {
  std::string key = product.GetLocalizationKey(keyType);
  if (key.empty()) key = PathOf(product, assetType);
  if (!key.empty()) return key;
  return keyType == "TITLE" ? product.Name() : keyType == "DESCRIPTION" ? description : "";
}

}  // namespace Quib
