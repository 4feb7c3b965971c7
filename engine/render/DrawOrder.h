#pragma once

#include <cstdint>
#include <limits>
#include <tuple>

#include "engine/render/Camera.h"

namespace Engine {

// The greater value is drawn on top. Compared in this order: whether the object belongs to the interface on the screen
// itself, the depth of its camera, its sorting order.
using DrawOrder = std::tuple<bool, float, int32_t>;

static constexpr float NearestSeen = 0.01f;  // distance from the camera; anything closer is neither drawn nor touched
static constexpr int32_t OrderOfScene = std::numeric_limits<int32_t>::min();  // below all canvases of the same camera

// Returns the order of something seen by a camera. The picture of a camera with the ClearMode "Interface" is drawn
// within the interface, above all canvases whose SortingOrder is lower than its Depth.
inline DrawOrder OrderBefore(const Camera& camera, int32_t order) {
  if (camera.ClearMode != "Interface") return {false, camera.Depth, order};
  return {true, 0.0f, int32_t(camera.Depth) + (order == OrderOfScene ? 0 : 1)};
}

}  // namespace Engine
