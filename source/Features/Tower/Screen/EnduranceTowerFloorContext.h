#pragma once

#include "engine/core/Object.h"

namespace Quib {

class EnduranceTowerFloorInfo;
struct EnduranceTowerAssets;

// What the button of a floor shows.
struct EnduranceTowerFloorContext {
  std::shared_ptr<EnduranceTowerFloorInfo> FloorInfo;  // none: the tower's entrance
  bool Locked = false;                                 // the player hasn't reached the floor yet
  bool IsCurrentFloor = false;                         // the player is on this floor
  bool IsSelected = false;                             // the stages of this floor are shown
  int32_t WonStages = 0;
  Engine::Ref<Quib::EnduranceTowerAssets> EnduranceTowerAssets;  // none: not loaded
};

}  // namespace Quib
