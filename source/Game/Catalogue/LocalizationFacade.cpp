#include "source/Game/Catalogue/LocalizationFacade.h"

#include "engine/core/Text.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Localization/LocalizationService.h"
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

std::string LocalizationFacade::NameKeyOf(const GIModel& item) {
  const std::string key = item.GetLocalizationKey("TITLE");
  if (!key.empty()) return key;
  // Some servers store the texts of crates under the bare name.
  const auto texts = Glidan::ServiceFactory::Instance().Resolve<LocalizationService>();
  if (item.Type() == GameItemType::Crate && texts->HasLocalizedText(item.Name())) return item.Name();
  return (item.Type() == GameItemType::Region ? Engine::ToLower(item.Name()) : item.Name()) + "_name";
}

}  // namespace Quib
