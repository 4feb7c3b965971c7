#pragma once

#include <vector>

#include "engine/render/DrawOrder.h"
#include "engine/scene/SceneObject.h"

namespace Engine {

// An object with a graphic under a point of the screen.
struct Hit {
  DrawOrder Level;
  size_t Place = 0;  // order in the tree: on equal levels the later one is on top
  SceneObject* Object = nullptr;
  bool IsTouched = true;  // false: taps pass through it
  float Alpha = 1;        // of the groups above it, multiplied
};

std::vector<Hit> TouchedAt(Vector2 screen);   // objects that receive taps, topmost first
std::vector<Hit> GraphicsAt(Vector2 screen);  // also objects that let taps through

}  // namespace Engine
