#pragma once

namespace Quib {

// Raised by events of animations.
struct ToggleOnAnimationMessage {};
struct ToggleOffAnimationMessage {};

}  // namespace Quib
