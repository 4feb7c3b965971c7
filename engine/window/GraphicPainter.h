#pragma once

#include <span>
#include <unordered_set>

#include "engine/ui/Graphic.h"
#include "engine/window/PaintState.h"
#include "engine/window/TextureCache.h"

namespace Engine {

// Paints the pictures and letters of the interface.
class GraphicPainter {
 public:
  GraphicPainter(TextureCache& textures, Triangles& triangles) : _textures(textures), _triangles(triangles) {}
  void Paint(Graphic& graphic, const PaintState& state);

 private:
  using Quad = std::span<const Vertex, 4>;
  struct Outline {
    Engine::Color Color;
    float Width = 0;  // relative to the character's size; 0: paints the character itself, not an outline
    float Drop = 0;   // vertical offset of the shadow, relative to the size
  };

  VertexList MeshOf(Graphic& graphic);
  void PaintOutlines(const Label& label, const VertexList& mesh, float alpha, const PaintState& state);
  void PaintLetter(Quad quad, const PaintState& state, const Outline& outline);

  TextureCache& _textures;
  Triangles& _triangles;
  std::unordered_set<Ref<Object>> _failed;  // graphics whose mesh effects have thrown an error
};

}  // namespace Engine
