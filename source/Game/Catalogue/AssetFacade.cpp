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

std::string AssetFacade::GetAssetEnginePath(const std::string& assetId) const {
  auto asset = Glidan::ServiceFactory::Instance().Resolve<GameItemFacade>()->GetGameItemById<GIAsset>(assetId);
  return asset ? asset->EnginePath() : "";
}

AssetHandleRef AssetFacade::GetWedgeIcon(const std::string& assetId, AssetLoadCompleteCallback callback) const {
  const std::string path = GetAssetEnginePath(assetId);
  if (path.empty()) return nullptr;
  return AssetBundleLoadFacade::AssetLoader().LoadAssetAsync(path, std::move(callback));
}

}  // namespace Quib
