#pragma once

#include <vector>

#include "engine/assets/DataAsset.h"
#include "source/Battle/DataImport/GlobalVariables.h"

namespace Quib {

// The numbers that all battles share: the asset "_global_data".
struct GlobalDataAsset : Engine::DataAsset {
  std::vector<Battle::JsonGlobalVadovData> GlobalData;
  Battle::GlobalVariableMap GetGlobalData() const;  // ArgumentError, FormatError
  DESCRIBED(GlobalDataAsset)
};

}  // namespace Quib
