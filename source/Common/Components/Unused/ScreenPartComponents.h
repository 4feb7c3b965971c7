#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// Small components that tune what stands beside them on their object.

// The animator goes on where it was when the object was switched off.
struct KeepAnimatorControllerStates : Engine::Component {
  void HandleCreation() override;
  DESCRIBED(KeepAnimatorControllerStates)
};

// Updates the layout of the rectangle in the frame after it was enabled.
struct ManualLayoutRebuildComponent : Engine::Component {
  void HandleEnable() override;
  DESCRIBED(ManualLayoutRebuildComponent)
};

}  // namespace Quib
