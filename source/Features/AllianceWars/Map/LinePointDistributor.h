#pragma once

#include <cstdint>
#include <span>

#include "engine/core/Math.h"

namespace Quib {

// Spreads the nodes of a band along its line. Nodes of one family stand together, each family in its share of the line.
struct LinePointDistributor {
  // Fills `positions`, one a node of the family.
  static void Distribute(std::span<Engine::Vector3> positions, std::span<const Engine::Vector3> linePoints,
                         float minDistanceBetweenFamilies, float maxDistanceBetweenNodes, int32_t familyIndex,
                         int32_t totalFamilies);
  // After so much of the line's way; past its end the last point.
  static Engine::Vector3 GetPointOnLine(std::span<const Engine::Vector3> linePoints, float distance, float totalLength);
};

}  // namespace Quib
