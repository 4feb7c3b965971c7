#pragma once

#include "engine/assets/DataAsset.h"

namespace Quib {

// Which catalogue item an authored object stands for.
struct GameItemMapping : Engine::DataAsset {
  std::string ItemName, ItemId;
  DESCRIBED(GameItemMapping)
};
struct BuildingItemMapping : GameItemMapping {
  DESCRIBED(BuildingItemMapping)
};

}  // namespace Quib
