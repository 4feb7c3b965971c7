#pragma once

#include <string>
#include <string_view>

namespace Quib {

class AssetMap;

// Has the keys of its own texts: "TITLE", "DESCRIPTION", "SHORT_DESCRIPTION" and the like.
struct ILocalizableItem {
  virtual ~ILocalizableItem() = default;
  virtual const std::string& ItemName() const = 0;
  virtual std::string GetLocalizationKey(std::string_view keyType) const = 0;  // "": it has none of that kind
};

// Has a map of assets.
struct IAssetMapHolder {
  virtual ~IAssetMapHolder() = default;
  virtual const std::string& ItemName() const = 0;
  virtual const Quib::AssetMap& AssetsMap() const = 0;
};

}  // namespace Quib
