#pragma once

#include <optional>

#include "engine/core/Any.h"
#include "engine/core/Math.h"

namespace Quib {

// Converts a bound value to a vector. The third part of a 2D vector is 0. Empty if the value isn't a vector.
inline std::optional<Engine::Vector3> VectorValue(const Engine::Any& value) {
  if (const auto* vector = value.As<Engine::Vector3>()) return *vector;
  if (const auto* vector = value.As<Engine::Vector2>()) return Engine::Vector3{vector->X, vector->Y, 0};
  return std::nullopt;
}

}  // namespace Quib
