#pragma once

#include <vector>

#include "engine/render/DrawOrder.h"
#include "engine/scene/SceneObject.h"

namespace Engine {

// An object with a graphic that lies under a point of the screen.
struct Hit {
  DrawOrder Level;
  size_t Place = 0;  // in the tree: of equal levels the later lies on top
  SceneObject* Object = nullptr;
  bool IsTouched = true;  // false: a tap goes through it
  float Alpha = 1;        // of the groups above
};

std::vector<Hit> TouchedAt(Vector2 screen);   // what takes a tap; topmost first
std::vector<Hit> GraphicsAt(Vector2 screen);  // also what lets it through

}  // namespace Engine
