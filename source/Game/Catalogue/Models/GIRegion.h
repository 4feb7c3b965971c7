#pragma once

#include "protocol/buildings.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

// A region of the game: characters and gacha wheels belong to one. Its name is the stem of its texts' keys.
class GIRegion : public CatalogueItem<Client::TRegion, GameItemType::Region> {
 public:
  const std::string& DefaultGachaReference() const { return Data().DefaultGachaReference; }
};

}  // namespace Quib
