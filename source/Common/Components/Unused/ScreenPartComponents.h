#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// Small components that tune what stands beside them on their object.

// The animator goes on where it was when the object was switched off.
struct KeepAnimatorControllerStates : Engine::Component {
  void HandleCreation() override;
  DESCRIBED(KeepAnimatorControllerStates)
};

// Has the rectangle laid out anew in the frame after it was switched on.
struct ManualLayoutRebuildComponent : Engine::Component {
  void HandleEnable() override;
  DESCRIBED(ManualLayoutRebuildComponent)
};

}  // namespace Quib
