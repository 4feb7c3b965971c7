#pragma once

#include "engine/render/Renderer.h"
#include "engine/window/Ink.h"
#include "engine/window/Place.h"

namespace Engine {

// Paints the renderers of a scene: sprites and lines as they are, a mesh as a box of one unit, since its shape isn't
// available.
class BodyPainter {
 public:
  BodyPainter(Ink& ink, Triangles& triangles) : _ink(ink), _triangles(triangles) {}
  void Paint(const Renderer& renderer, const Place& place);

 private:
  void PaintSprite(const SpriteRenderer& renderer, const Place& place);
  void PaintFloor(const Shape& corners, const Texture& texture, const Place& place);
  void PaintLine(const LineRenderer& line, const Place& place);
  void PaintBox(const Renderer& box, const Place& place);

  Ink& _ink;
  Triangles& _triangles;
};

}  // namespace Engine
