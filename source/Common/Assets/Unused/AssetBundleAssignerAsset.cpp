#include "source/Common/Assets/Unused/AssetBundleAssignerAsset.h"

namespace Quib {

DESCRIBE(SpecialCaseBundle, void, Path, AssetType, BundleName, Regex);
DESCRIBE(AssetBundleAssignerAsset, Engine::DataAsset, SpecialCaseBundles);
DESCRIBE(AssetFilter, void, Path, Types, Extensions);
DESCRIBE(AssetBundleCheckerAsset, Engine::DataAsset, Asset);

std::string AssetFilter::ConcatenateTypes(const std::vector<std::string>& types) {
  std::string text;
  for (const std::string& type : types) text += "t:" + type + " ";
  return text;
}

}  // namespace Quib
