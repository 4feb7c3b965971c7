#pragma once

#include <cstdint>
#include <memory>

namespace Quib {

class EnduranceTowerFloorInfo;
struct FloorSelectedMessage {
  int32_t SelectedFloorIndex = 0;
  std::shared_ptr<EnduranceTowerFloorInfo> SelectedFloor;
};

}  // namespace Quib
