#pragma once

#include "engine/assets/DataAsset.h"

namespace Quib {

// Maps an authored object to an item of the catalogue.
struct GameItemMapping : Engine::DataAsset {
  std::string ItemName, ItemId;
  DESCRIBED(GameItemMapping)
};
struct BuildingItemMapping : GameItemMapping {
  DESCRIBED(BuildingItemMapping)
};

}  // namespace Quib
