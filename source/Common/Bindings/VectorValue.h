#pragma once

#include <optional>

#include "engine/core/Any.h"
#include "engine/core/Math.h"

namespace Quib {

// A bound value as a vector: one of two parts has 0 as its third. None: it is no vector.
inline std::optional<Engine::Vector3> VectorValue(const Engine::Any& value) {
  if (const auto* vector = value.As<Engine::Vector3>()) return *vector;
  if (const auto* vector = value.As<Engine::Vector2>()) return Engine::Vector3{vector->X, vector->Y, 0};
  return std::nullopt;
}

}  // namespace Quib
