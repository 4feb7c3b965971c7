#pragma once

#include "engine/core/Object.h"

namespace Quib {

class EnduranceTowerFloorInfo;
struct EnduranceTowerAssets;

// What the button of a floor shows.
struct EnduranceTowerFloorContext {
  std::shared_ptr<EnduranceTowerFloorInfo> FloorInfo;  // none: the tower's entrance
  bool Locked = false;                                 // the player has yet to come there
  bool IsCurrentFloor = false;                         // on which he stands
  bool IsSelected = false;                             // whose stages are shown
  int32_t WonStages = 0;
  Engine::Ref<Quib::EnduranceTowerAssets> EnduranceTowerAssets;  // none: not loaded
};

}  // namespace Quib
