#include "source/Game/Catalogue/AssetFacade.h"

#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Common/Assets/AssetBundleTree.h"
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

std::string AssetFacade::GetCharacterFamily(const std::string& characterName) {
  const auto bundles = AssetBundleLoadFacade::AssetLoader().BundleTree();
  AssetBundleTreeNode::NodeList families;
  if (bundles) bundles->GetChildren("characters", families);
  auto family = std::ranges::find_if(
      families, [&](const AssetBundleTreeNode* folder) { return folder->Children.contains(characterName); });
  return family == families.end() ? "" : (*family)->LocalPath;
}

AssetHandleRef AssetFacade::GetWedgeIcon(const std::string& assetId, AssetLoadCompleteCallback callback) const {
  const std::string path = GetAssetEnginePath(assetId);
  if (path.empty()) return nullptr;
  return AssetBundleLoadFacade::AssetLoader().LoadAssetAsync(path, std::move(callback));
}

}  // namespace Quib
