#include "source/Game/Catalogue/AssetFacade.h"

#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIAsset.h"

namespace Quib {

std::string AssetFacade::GetIconPath(const GIBaseItem& material) const {
  return AssetBundlePaths::MaterialIconsLocalPath + material.Name() + ".png";
}

AssetHandleRef AssetFacade::GetWedgeIcon(const std::string& assetId, AssetLoadCompleteCallback callback) const {
  auto asset = Glidan::ServiceFactory::Instance().Resolve<GameItemFacade>()->GetGameItemById<GIAsset>(assetId);
  if (!asset || asset->EnginePath().empty()) return nullptr;
  return AssetBundleLoadFacade::AssetLoader().LoadAssetAsync(asset->EnginePath(), std::move(callback));
}

}  // namespace Quib
