#pragma once

#include <string>

#include "engine/scene/Component.h"

namespace Engine {

struct Camera : Component {
  float FieldOfView = 60, Near = 0.3f, Far = 1000, Depth = 0;  // vertical degrees
  int32_t LayerMask = -1;
  std::string ClearMode = "Sky";            // value
  float Aspect() const;                     // of the screen
  Vector3 ToViewport(Vector3 world) const;  // 0..1, z: distance
  Vector2 ToScreen(Vector3 world) const;    // pixels from the lower left
  Ray RayThrough(Vector2 pixels) const;
  static Ref<Camera> Main();  // first active one tagged "Main"
  DESCRIBED(Camera)
};

}  // namespace Engine
