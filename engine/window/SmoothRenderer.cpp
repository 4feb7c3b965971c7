#include "engine/window/SmoothRenderer.h"

#include <algorithm>
#include <cmath>

namespace Engine {

namespace {

// Two of the four channels at once; `share` is of 256.
uint32_t MixPair(uint32_t one, uint32_t other, uint32_t share) {
  return ((one * (256 - share) + other * share) >> 8) & 0xFF00FF;
}
uint32_t Mix(uint32_t one, uint32_t other, uint32_t share) {
  const uint32_t high = MixPair(one >> 8 & 0xFF00FF, other >> 8 & 0xFF00FF, share);
  return high << 8 | MixPair(one & 0xFF00FF, other & 0xFF00FF, share);
}

// Reads a picture's colour between its pixels.
struct Source {
  const SDL_Surface& Picture;

  uint32_t At(int32_t x, int32_t y) const {  // in 1/256 pixel, relative to the centre of the first pixel
    const int32_t column = std::clamp(x >> 8, 0, Picture.w - 1);
    const int32_t row = std::clamp(y >> 8, 0, Picture.h - 1);
    const int32_t next = x >= 0 && column + 1 < Picture.w ? 1 : 0;
    const int32_t below = y >= 0 && row + 1 < Picture.h ? Picture.pitch / 4 : 0;
    const uint32_t* at = static_cast<const uint32_t*>(Picture.pixels) + row * (Picture.pitch / 4) + column;
    const auto across = uint32_t(x & 255);
    return Mix(Mix(at[0], at[next], across), Mix(at[below], at[below + next], across), uint32_t(y & 255));
  }
};

struct Target {
  uint32_t* Pixels;
  int32_t Pitch;  // pixels
  SDL_Rect Part;  // of the screen
};

// Returns the first pixel whose centre is at `place` or beyond it, so that triangles with a common edge never paint the
// same pixel.
int32_t PixelAt(float place) { return int32_t(std::ceil(place - 0.5f)); }

void Fill(const Target& target, const Source& source, const SDL_Vertex* corners) {
  const SDL_FPoint start = corners[0].position;
  const SDL_FPoint one{corners[1].position.x - start.x, corners[1].position.y - start.y};
  const SDL_FPoint two{corners[2].position.x - start.x, corners[2].position.y - start.y};
  const float area = one.x * two.y - one.y * two.x;
  if (std::abs(area) < 1e-3f) return;
  struct Slope {  // a texture coordinate: its value at the first corner and its change per pixel
    float Start, Across, Down;
  };
  const auto slopeOf = [&](float SDL_FPoint::* axis, int32_t size) {
    const float scale = float(size) * 256;
    const float from = corners[0].tex_coord.*axis * scale - 128;
    const float first = (corners[1].tex_coord.*axis - corners[0].tex_coord.*axis) * scale;
    const float second = (corners[2].tex_coord.*axis - corners[0].tex_coord.*axis) * scale;
    return Slope{from, (first * two.y - second * one.y) / area, (second * one.x - first * two.x) / area};
  };
  const Slope u = slopeOf(&SDL_FPoint::x, source.Picture.w);
  const Slope v = slopeOf(&SDL_FPoint::y, source.Picture.h);

  const auto [top, bottom] = std::minmax({start.y, corners[1].position.y, corners[2].position.y});
  const SDL_Rect& part = target.Part;
  for (int32_t y = std::max(PixelAt(top), part.y); y < std::min(PixelAt(bottom), part.y + part.h); ++y) {
    const float middle = float(y) + 0.5f;
    float left = float(part.x + part.w);
    float right = float(part.x);
    for (size_t i = 0; i < 3; ++i) {
      SDL_FPoint above = corners[i].position;
      SDL_FPoint below = corners[(i + 1) % 3].position;
      if (above.y > below.y) std::swap(above, below);
      if (middle < above.y || middle >= below.y) continue;
      const float x = above.x + (below.x - above.x) * (middle - above.y) / (below.y - above.y);
      left = std::min(left, x);
      right = std::max(right, x);
    }
    const int32_t from = std::max(PixelAt(left), part.x);
    const int32_t to = std::min(PixelAt(right), part.x + part.w);
    constexpr float finer = 256;  // higher precision, so that rounding errors don't add up along a row
    const auto startOf = [&](const Slope& slope) {
      const float x = float(from) + 0.5f - start.x;
      return int64_t((slope.Start + x * slope.Across + (middle - start.y) * slope.Down) * finer);
    };
    int64_t atU = startOf(u);
    int64_t atV = startOf(v);
    const auto stepU = int64_t(u.Across * finer);
    const auto stepV = int64_t(v.Across * finer);
    uint32_t* row = target.Pixels + (y - part.y) * target.Pitch - part.x;
    for (int32_t x = from; x < to; ++x, atU += stepU, atV += stepV) {
      row[x] = source.At(int32_t(atU >> 8), int32_t(atV >> 8));
    }
  }
}

}  // namespace

// Reads the pixels of a texture. SDL can read them only from a render target, so the texture is drawn to one first.
Sdl<SDL_Surface> SmoothRenderer::Read(SDL_Texture* texture) const {
  int32_t width = 0;
  int32_t height = 0;
  SDL_QueryTexture(texture, nullptr, nullptr, &width, &height);
  Sdl<SDL_Surface> picture(SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_ARGB8888));
  const Sdl<SDL_Texture> copy(
      SDL_CreateTexture(_renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_TARGET, width, height));
  if (!picture || !copy) return nullptr;
  SDL_SetRenderTarget(_renderer, copy.get());
  SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_NONE);
  SDL_SetTextureColorMod(texture, 255, 255, 255);  // SDL keeps the colour of the last rectangle drawn with it
  SDL_SetTextureAlphaMod(texture, 255);
  SDL_RenderCopy(_renderer, texture, nullptr, nullptr);
  SDL_RenderReadPixels(_renderer, nullptr, SDL_PIXELFORMAT_ARGB8888, picture->pixels, picture->pitch);
  SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
  SDL_SetRenderTarget(_renderer, nullptr);
  return picture;
}

void SmoothRenderer::FitSheet(SDL_Point size) {
  if (_sheet && size.x <= _size.x && size.y <= _size.y) return;
  _size = {std::max(size.x, _size.x), std::max(size.y, _size.y)};
  _sheet.reset(SDL_CreateTexture(_renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STREAMING, _size.x, _size.y));
  SDL_SetTextureBlendMode(_sheet.get(), SDL_BLENDMODE_BLEND);
}

static SDL_Rect PartWith(std::span<const SDL_Vertex> triangles, SDL_Point screen) {
  const auto [left, right] = std::ranges::minmax(triangles, {}, [](const SDL_Vertex& at) { return at.position.x; });
  const auto [top, bottom] = std::ranges::minmax(triangles, {}, [](const SDL_Vertex& at) { return at.position.y; });
  const int32_t x = std::clamp(PixelAt(left.position.x), 0, screen.x);
  const int32_t y = std::clamp(PixelAt(top.position.y), 0, screen.y);
  return {x, y, std::clamp(PixelAt(right.position.x), 0, screen.x) - x,
          std::clamp(PixelAt(bottom.position.y), 0, screen.y) - y};
}

void SmoothRenderer::Draw(SDL_Texture* texture, std::span<const SDL_Vertex> triangles) {
  if (triangles.empty()) return;
  SDL_Point screen{};
  SDL_GetRendererOutputSize(_renderer, &screen.x, &screen.y);
  const SDL_Rect part = PartWith(triangles, screen);
  if (part.w == 0 || part.h == 0) return;

  auto* picture = static_cast<SDL_Surface*>(SDL_GetTextureUserData(texture));
  if (!picture) SDL_SetTextureUserData(texture, picture = Read(texture).release());  // EndSdl frees it with the texture
  FitSheet({part.w, part.h});
  const SDL_Rect used{0, 0, part.w, part.h};
  void* pixels = nullptr;
  int pitch = 0;
  if (!picture || SDL_LockTexture(_sheet.get(), &used, &pixels, &pitch) != 0) return;
  const Target target{static_cast<uint32_t*>(pixels), pitch / 4, part};
  for (int32_t y = 0; y < part.h; ++y) std::fill_n(target.Pixels + y * target.Pitch, part.w, 0);
  for (size_t i = 0; i + 3 <= triangles.size(); i += 3) Fill(target, {*picture}, &triangles[i]);
  SDL_UnlockTexture(_sheet.get());
  const SDL_Color& color = triangles[0].color;
  SDL_SetTextureColorMod(_sheet.get(), color.r, color.g, color.b);
  SDL_SetTextureAlphaMod(_sheet.get(), color.a);
  SDL_RenderCopy(_renderer, _sheet.get(), &used, &part);
}

}  // namespace Engine
