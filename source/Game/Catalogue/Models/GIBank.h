#pragma once

#include "protocol/buildings.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

// A building in which crates are opened. The player gets each at its RequiredPlayerLevel.
class GIBank : public CatalogueItem<Client::TBank, GameItemType::Bank> {
 public:
  static constexpr const char* DESCRIPTION_KEY = "bank_desc";  // of the text that tells what banks are for
  const std::vector<std::string>& RelatedRegions() const { return Data().RelatedRegionList; }
};

}  // namespace Quib
