#pragma once

namespace Quib {

// Raised by events of animations.
struct ToggleOnAnimationMessage {};
struct ToggleOffAnimationMessage {};
struct MainCameraActiveValueChanged {
  bool ActiveValue = false;
};

}  // namespace Quib
