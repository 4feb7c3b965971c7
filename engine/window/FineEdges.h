#pragma once

#include <span>

#include "engine/window/Ink.h"

namespace Engine {

// What is turned, drawn smoothly: SDL's own renderer takes the nearest point of a picture for each pixel, which leaves
// ragged edges. Here each pixel is mixed from the four points around its place.
class FineEdges {
 public:
  explicit FineEdges(SDL_Renderer* renderer) : _renderer(renderer) {}
  void Draw(SDL_Texture* texture, std::span<const SDL_Vertex> triangles);  // of one colour, none above another

 private:
  Sdl<SDL_Surface> Read(SDL_Texture* texture) const;
  void FitSheet(SDL_Point size);

  SDL_Renderer* _renderer;
  Sdl<SDL_Texture> _sheet;  // on which it is drawn before it goes to the screen
  SDL_Point _size{};        // of the sheet
};

}  // namespace Engine
