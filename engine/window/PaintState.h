#pragma once

#include <vector>

#include "engine/window/Triangles.h"

namespace Engine {

struct Camera;
struct Texture;

// Maps a space to the screen for a viewer who looks along the z axis.
struct Projection {
  Matrix4 ToEye;    // transforms from that space to the viewer's
  Vector2 Screen;   // its size in pixels
  float Focus = 0;  // pixels per unit at distance 1; 0: no perspective, one unit is a pixel

  static Projection Of(const Camera& camera, Vector2 screen);
  // Returns the view of a space that is placed in this one by `space`.
  Projection Into(const Matrix4& space) const { return {ToEye * space, Screen, Focus}; }
  void Project(Shape& shape) const;  // to pixels; cuts off what is behind the viewer
};

// The state in which an object is painted, passed on to everything below it.
struct PaintState {
  Engine::Projection Projection;  // of the object's own space
  Triangles::Order Level;
  float Alpha = 1;
  Engine::Color Shade;          // tints pictures and texts: dark while pressed or disabled
  std::vector<Vector2> Window;  // the area left visible by the masks above, counter-clockwise; may be empty
};

float ScaleOf(const Shape& shape, const Texture& texture);  // screen pixels per pixel of the texture

}  // namespace Engine
