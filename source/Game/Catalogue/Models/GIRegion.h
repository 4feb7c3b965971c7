#pragma once

#include <string>

namespace Quib {

// A region of the catalogue: characters and gacha wheels belong to one.
struct GIRegion {
  std::string Id;
  std::string Name;  // the stem of its texts' keys
};

}  // namespace Quib
