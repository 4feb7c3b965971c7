#include "source/Common/Storage/DiskSpace.h"

#include <filesystem>

#include "engine/device/Device.h"

namespace Quib {

static constexpr int64_t _costOfAFile = 16 << 10;

bool DiskSpace::HasRoomFor(int64_t bytes) {
  std::error_code unknown;
  const auto disk = std::filesystem::space(Engine::Device().DataFolder, unknown);
  return unknown || disk.available >= uint64_t(bytes + _costOfAFile);
}

}  // namespace Quib
