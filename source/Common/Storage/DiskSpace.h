#pragma once

#include <cstdint>

namespace Quib {

struct DiskSpace {
  // Returns true if the device has room for another file of that size, or if the free space is unknown.
  static bool HasRoomFor(int64_t bytes);
};

}  // namespace Quib
