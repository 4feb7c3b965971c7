#pragma once

#include <string>
#include <string_view>

#include "source/Game/Catalogue/Models/AssetMap.h"

namespace Quib {

class GIBaseProduct;
class GIModel;
struct IAssetMapHolder;
struct ILocalizableItem;

// Finds the key of an item's title or description. The item names the key itself, or as one of its assets.
struct LocalizationFacade {
  // Both items may be null. Returns "" if neither has a text.
  static std::string GetLocalizationKey(const ILocalizableItem* item, std::string_view keyType,
                                        const IAssetMapHolder* holder, EAssetType assetType);
  // If the product has no key, its name is used as the title, and `description`, the text of its offer, as the
  // description.
  static std::string GetLocalizationKey(const GIBaseProduct& product, const std::string& description,
                                        std::string_view keyType, EAssetType assetType);
  static std::string NameKeyOf(const GIModel& item);  // of the name that screens show
};

}  // namespace Quib
