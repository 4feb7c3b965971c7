#pragma once

#include "protocol/item_references.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

// A placeholder for another item, which depends on the character. So one recipe can serve all characters.
class GIGenericItem : public CatalogueItem<Client::TGenericItem, GameItemType::GenericItem> {
 public:
  GameItemType Type() const override { return GameItemType::Unknown; }  // nobody owns one
  const std::string& DefaultItemReference() const { return Data().DefaultItemReference; }
  const std::string& GetOverrideForItem(std::string_view itemId) const;  // the item for the character with that id
};

}  // namespace Quib
