/*
 * Builds the device's folder and descriptor paths, and turns asset paths into bundle names by
 * cutting, stripping and lowering the text, without looking at any file.
 */
#include "source/Common/Assets/AssetBundlePaths.h"

#include "engine/core/Text.h"
#include "engine/device/Device.h"

namespace Quib {

std::string AssetBundlePaths::AssetBundlesDownloadPath() {
  return Engine::Device().DataFolder + "/" + AssetBundlesFolderName;
}

std::vector<std::string> AssetBundlePaths::StreamingAssetsDescriptorPaths() {
  std::string shipped = Engine::Device().ShippedFolder + "/";
  std::vector<std::string> paths{shipped + StreamingAssetsDescriptorName};
  for (const char* folder : {SKILLS_ASSETS_FOLDER_NAME, STATS_ASSETS_FOLDER_NAME, FTUE_ASSETS_FOLDER_NAME}) {
    paths.push_back(shipped + folder + "/" + StreamingAssetsDescriptorName);
  }
  return paths;
}

std::string AssetBundlePaths::AssetPathToBundleName(std::string_view assetPath) {
  // A path without a dot is kept whole, since find then returns npos.
  return Engine::ToLower(RemoveAssetsLocalPath(assetPath.substr(0, assetPath.find('.'))));
}

std::string AssetBundlePaths::RemoveAssetsLocalPath(std::string_view assetsLocalPath) {
  std::string_view prefix = AssetsLocalPath;
  // substr shortens the count for a path shorter than the prefix, so such a path is returned
  // unchanged.
  bool hasPrefix = Engine::CompareText(assetsLocalPath.substr(0, prefix.size()), prefix, true) == 0;
  return std::string(assetsLocalPath.substr(hasPrefix ? prefix.size() : 0));
}

std::string AssetBundlePaths::GetVadovSceneBundleName(const std::string& sceneName) {
  // "Arena" gives "scenes/vadov/arena".
  return AssetPathToBundleName(VadovBackgroundScenesLocalPath + sceneName);
}

}  // namespace Quib
