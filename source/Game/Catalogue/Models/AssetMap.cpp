#include "source/Game/Catalogue/Models/AssetMap.h"

#include "source/Game/Catalogue/ThriftEnumConversion.h"

namespace Quib {

const std::string* AssetMap::Find(EAssetType type) const {
  if (!_map) return nullptr;
  for (const auto& [key, asset] : *_map) {
    if (ThriftEnumConversion::ToEAssetType(key) == type) return &asset;
  }
  return nullptr;
}

const std::string& AssetMap::operator[](EAssetType type) const {
  static const std::string none;
  const std::string* asset = Find(type);
  return asset ? *asset : none;
}

}  // namespace Quib
