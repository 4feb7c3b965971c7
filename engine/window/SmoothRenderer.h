#pragma once

#include <span>

#include "engine/window/TextureCache.h"

namespace Engine {

// Draws rotated shapes smoothly. For each pixel, SDL's software renderer takes the nearest pixel of the picture, which
// gives ragged edges. This class blends the four nearest ones.
class SmoothRenderer {
 public:
  explicit SmoothRenderer(SDL_Renderer* renderer) : _renderer(renderer) {}
  void Draw(SDL_Texture* texture, std::span<const SDL_Vertex> triangles);  // triangles of one colour that don't overlap

 private:
  Sdl<SDL_Surface> Read(SDL_Texture* texture) const;
  void FitSheet(SDL_Point size);

  SDL_Renderer* _renderer;
  Sdl<SDL_Texture> _sheet;  // a buffer: it is drawn here first, then copied to the screen
  SDL_Point _size{};        // of the sheet
};

}  // namespace Engine
