#pragma once

#include <cstdint>
#include <limits>
#include <tuple>

#include "engine/render/Camera.h"

namespace Engine {

// What compares greater lies on top: the interface on the screen itself, then by the camera's depth, then by the order.
using DrawOrder = std::tuple<bool, float, int32_t>;

static constexpr float NearestSeen = 0.01f;  // from a camera: what lies closer is neither drawn nor touched
static constexpr int32_t OrderOfScene = std::numeric_limits<int32_t>::min();  // below all canvases of the same camera

// Of what a camera sees. The picture of one with the ClearMode "Interface" lies in the middle of the interface: above
// the canvases whose SortingOrder is lower than its Depth.
inline DrawOrder OrderBefore(const Camera& camera, int32_t order) {
  if (camera.ClearMode != "Interface") return {false, camera.Depth, order};
  return {true, 0.0f, int32_t(camera.Depth) + (order == OrderOfScene ? 0 : 1)};
}

}  // namespace Engine
