#pragma once

#include "protocol/item_references.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

// Stands for another item, which depends on whom it is for: so one recipe serves all characters.
class GIGenericItem : public CatalogueItem<Client::TGenericItem, GameItemType::GenericItem> {
 public:
  GameItemType Type() const override { return GameItemType::Unknown; }  // nobody owns one
  const std::string& DefaultItemReference() const { return Data().DefaultItemReference; }
  const std::string& GetOverrideForItem(std::string_view itemId) const;  // what the item is for that character
};

}  // namespace Quib
