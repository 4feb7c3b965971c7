#pragma once

#include <string>
#include <string_view>

#include "source/Game/Catalogue/Models/AssetMap.h"

namespace Quib {

class GIBaseProduct;
class GIModel;
struct IAssetMapHolder;
struct ILocalizableItem;

// Where an item's title or description is found: it may name the key itself, or else as one of its assets.
struct LocalizationFacade {
  // Both items may be null. "": neither names a text.
  static std::string GetLocalizationKey(const ILocalizableItem* item, std::string_view keyType,
                                        const IAssetMapHolder* holder, EAssetType assetType);
  // A product that names no key is called by its name, and described by `description`, the text of its offer.
  static std::string GetLocalizationKey(const GIBaseProduct& product, const std::string& description,
                                        std::string_view keyType, EAssetType assetType);
  static std::string NameKeyOf(const GIModel& item);  // of the name that the item has on every screen
};

}  // namespace Quib
