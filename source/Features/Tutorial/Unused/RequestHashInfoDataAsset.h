#pragma once

#include <string>
#include <vector>

#include "engine/assets/DataAsset.h"

namespace Quib {

// Which call is behind a hash, for developers who read a recording.
struct RequestHashInfo {
  int32_t Hash = 0;
  std::string Description;
  RECORD(RequestHashInfo)
};
struct RequestHashInfoDataAsset : Engine::DataAsset {
  std::vector<RequestHashInfo> HashInfoList;
  DESCRIBED(RequestHashInfoDataAsset)
};

}  // namespace Quib
