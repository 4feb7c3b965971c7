#pragma once

#include <cstdint>

namespace Quib {

struct DiskSpace {
  // Whether the device can store so many bytes more, and the few that each file costs beside them.
  static bool HasRoomFor(int64_t bytes);
};

}  // namespace Quib
