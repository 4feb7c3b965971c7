#pragma once

#include <cstdint>
#include <span>

#include "engine/core/Math.h"

namespace Quib {

// Places the nodes of a band along its line. Each family of nodes has its own part of the line.
struct LinePointDistributor {
  // Fills `positions`, which has one for each node of the family.
  static void Distribute(std::span<Engine::Vector3> positions, std::span<const Engine::Vector3> linePoints,
                         float minDistanceBetweenFamilies, float maxDistanceBetweenNodes, int32_t familyIndex,
                         int32_t totalFamilies);
  // The point at `distance` along the line; past its end the last point.
  static Engine::Vector3 GetPointOnLine(std::span<const Engine::Vector3> linePoints, float distance, float totalLength);
};

}  // namespace Quib
