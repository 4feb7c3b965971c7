#pragma once

#include <vector>

#include "engine/assets/DataAsset.h"
#include "source/Battle/DataImport/GlobalVariables.h"

namespace Quib {

// The numbers that all battles share: the asset "_global_data".
struct GlobalDataAsset : Engine::DataAsset {
  std::vector<Battle::JsonGlobalVadovData> GlobalData;
  // Ignores names that only newer versions of the game know. Throws FormatError for an invalid number, which would
  // change all battles.
  Battle::GlobalVariableMap GetGlobalData() const;
  DESCRIBED(GlobalDataAsset)
};

}  // namespace Quib
