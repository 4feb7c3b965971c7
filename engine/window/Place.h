#pragma once

#include <vector>

#include "engine/window/Triangles.h"

namespace Engine {

struct Camera;
struct Texture;

// How somebody who looks along z sees a space.
struct Eye {
  Matrix4 ToEye;    // from that space
  Vector2 Screen;   // its size in pixels
  float Focus = 0;  // pixels that one unit at distance 1 takes; 0: one unit is a pixel, wherever it lies

  static Eye Of(const Camera& camera, Vector2 screen);
  // The same eye, for a space that lies in this one as `space` says.
  Eye Into(const Matrix4& space) const { return {ToEye * space, Screen, Focus}; }
  void Project(Shape& shape) const;  // to pixels; what lies behind the eye is cut off
};

// What holds where something is painted, and for all below it.
struct Place {
  Eye Sight;  // of the object's own space
  Triangles::Order Level;
  float Alpha = 1;
  Engine::Color Shade;          // darker while it is held or can't be used
  std::vector<Vector2> Window;  // what the masks above leave, turning left; perhaps nothing
};

float ScaleOf(const Shape& shape, const Texture& texture);  // pixels on the screen for each of the texture's

}  // namespace Engine
