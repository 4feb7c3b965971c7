#pragma once

#include <span>

#include "engine/core/Any.h"

namespace Quib::Client {

// One number out of several things: the same for the same things in the same order. An empty value counts only by its
// place.
struct HashGenerator {
  static int32_t ComputeHashFrom(std::span<const Engine::Any> objects);
};

}  // namespace Quib::Client
