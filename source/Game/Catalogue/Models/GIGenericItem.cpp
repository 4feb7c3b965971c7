#include "source/Game/Catalogue/Models/GIGenericItem.h"

namespace Quib {

const std::string& GIGenericItem::GetOverrideForItem(std::string_view itemId) const {
  for (const Client::TGenericItemOverride& other : Data().GenericItemOverrideList) {
    if (std::ranges::count(other.ApplicableToReferences, itemId) > 0) return other.OverrideItemReference;
  }
  return DefaultItemReference();
}

}  // namespace Quib
