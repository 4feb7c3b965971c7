#pragma once

#include <regex>

#include "engine/assets/DataAsset.h"

namespace Quib {

// What the build of the content reads; the game never does.

// Assets that lie in another bundle than their path says.
struct SpecialCaseBundle {
  std::string Path, AssetType, BundleName, Regex;
  std::regex ReplaceRegex() const { return std::regex(Regex); }
  RECORD(SpecialCaseBundle)
};
struct AssetBundleAssignerAsset : Engine::DataAsset {
  std::vector<SpecialCaseBundle> SpecialCaseBundles;
  DESCRIBED(AssetBundleAssignerAsset)
};

// What the bundles are checked for.
struct AssetFilter {
  std::string Path;
  std::vector<std::string> Types{"t:Object"}, Extensions;
  static std::string ConcatenateTypes(const std::vector<std::string>& types);  // "t:A t:B "
  RECORD(AssetFilter)
};
struct AssetBundleCheckerAsset : Engine::DataAsset {
  std::vector<AssetFilter> Asset;
  DESCRIBED(AssetBundleCheckerAsset)
};

}  // namespace Quib
