#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Bindings/BaseBundleGraphicBinding.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIAsset.h"

namespace Quib {

void BaseBundleGraphicBinding::LoadFromMaterialWithFallback(const std::shared_ptr<GIBaseItem>& item) {
  if (!item || !item->AssetsMap().contains(EAssetType::Icon)) return LoadWithFallback("", "");
  auto& services = Glidan::ServiceFactory::Instance();
  const auto model =
      services.Resolve<GameItemFacade>()->GetModelById(item->AssetsMap()[EAssetType::Icon], GameItemType::Asset);
  const auto* asset = dynamic_cast<const GIAsset*>(model.get());
  LoadWithFallback(asset ? asset->EnginePath() : "", services.Resolve<AssetFacade>()->GetIconPath(*item));
}

}  // namespace Quib
