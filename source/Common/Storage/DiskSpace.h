#pragma once

#include <cstdint>

namespace Quib {

struct DiskSpace {
  // Whether the device has room for that many more bytes, and for the few that each file needs in addition.
  static bool HasRoomFor(int64_t bytes);
};

}  // namespace Quib
