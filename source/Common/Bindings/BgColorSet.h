#pragma once

#include "engine/core/Math.h"
#include "engine/core/Type.h"

namespace Quib {

// The three colours of the gradient behind a screen.
struct BgColorSet {
  Engine::Color Top, Center, Bottom;
  bool operator==(const BgColorSet&) const = default;
  RECORD(BgColorSet)
};

}  // namespace Quib
