#pragma once

#include "engine/render/Renderer.h"
#include "engine/window/PaintState.h"
#include "engine/window/TextureCache.h"

namespace Engine {

// Paints the renderers of a scene: sprites and lines as they are, a mesh as a box of one unit, since its shape isn't
// available.
class SceneItemPainter {
 public:
  SceneItemPainter(TextureCache& textures, Triangles& triangles) : _textures(textures), _triangles(triangles) {}
  void Paint(const Renderer& renderer, const PaintState& state);

 private:
  void PaintSprite(const SpriteRenderer& renderer, const PaintState& state);
  void PaintFloor(const Shape& corners, const Texture& texture, const PaintState& state);
  void PaintLine(const LineRenderer& line, const PaintState& state);
  void PaintBox(const Renderer& box, const PaintState& state);

  TextureCache& _textures;
  Triangles& _triangles;
};

}  // namespace Engine
