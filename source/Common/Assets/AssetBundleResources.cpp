#include "source/Common/Assets/AssetBundleResources.h"

#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/AssetBundleManager.h"
#include "source/Common/Assets/AssetBundlePaths.h"

namespace Quib {

void AssetHandleHelper::Clear(AssetHandleRef& handle) {
  if (AssetHandleRef held = std::exchange(handle, nullptr)) held->Unload();
}

bool AssetBundleResources::IsListed(const std::string& path) {
  return AssetBundleManager::Instance().FindInCatalog(AssetBundlePaths::AssetPathToBundleName(path)) != nullptr;
}

std::string AssetBundleResources::AppendAssetPath(const std::string& path) {
  std::string full =
      path.starts_with(AssetBundlePaths::AssetsLocalPath) ? path : AssetBundlePaths::AssetsLocalPath + path;
  return full.find('.') == std::string::npos ? full + ".asset" : full;
}

AssetHandleRef AssetBundleResources::Start(const std::string& path, bool isAsync, bool appendAssetPath,
                                           AssetLoadCompleteCallback callback) {
  IAssetLoader& loader = AssetBundleLoadFacade::AssetLoader();
  std::string assetPath = appendAssetPath ? AppendAssetPath(path) : path;
  return isAsync ? loader.LoadAssetAsync(assetPath, std::move(callback))
                 : loader.LoadAsset(assetPath, std::move(callback));
}

void AssetBundleResources::ThrowWrongType(const IAssetHandle& handle, const std::string& wanted) {
  throw Engine::InvalidCastError(handle.AssetPath() + " is no " + wanted + ".", handle.AssetPath());
}

}  // namespace Quib
