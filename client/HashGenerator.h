#pragma once

#include <span>

#include "engine/core/Any.h"

namespace Quib::Client {

// Combines the hashes of several values. The result depends on their order; an empty value counts only by its position.
struct HashGenerator {
  static int32_t ComputeHashFrom(std::span<const Engine::Any> objects);
};

}  // namespace Quib::Client
