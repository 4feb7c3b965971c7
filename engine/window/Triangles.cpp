#include "engine/window/Triangles.h"

#include <cmath>
#include <cstring>

namespace Engine {

void Triangles::Begin(float height) {
  _height = height;
  _last = std::exchange(_runs, {});
}

static SDL_Color Seen(const Color& color) {
  const auto channel = [](float value) { return uint8_t(std::lround(std::clamp(value, 0.0f, 1.0f) * 255)); };
  return {channel(color.R), channel(color.G), channel(color.B), channel(color.A)};
}

// True for shapes such as a large transparent area that only receives taps: a software renderer would process all its
// pixels.
static bool IsInvisible(const Shape& shape) {
  return std::ranges::all_of(shape, [](const Corner& corner) { return Seen(corner.Color).a == 0; });
}

static bool HasOneColor(const Shape& shape) {
  return std::ranges::all_of(shape, [first = Seen(shape[0].Color)](const Corner& corner) {
    const SDL_Color color = Seen(corner.Color);
    return std::memcmp(&color, &first, sizeof color) == 0;
  });
}

bool Triangles::IsUpright(const Shape& shape) {
  for (size_t i = 0; i < shape.size(); ++i) {
    const Vector2 edge = Flat(shape[(i + 1) % shape.size()]) - Flat(shape[i]);
    if (std::min(std::abs(edge.X), std::abs(edge.Y)) > 0.01f) return false;
  }
  return true;
}

// Removes the parts outside the texture: there a software renderer would read beyond its memory.
void Triangles::CutToTexture(Shape& shape) {
  for (float Corner::* at : {&Corner::U, &Corner::V}) {
    Cut(shape, [at](const Corner& corner) { return corner.*at; });
    Cut(shape, [at](const Corner& corner) { return 1 - corner.*at; });
    if (std::ranges::all_of(shape, [at](const Corner& corner) { return corner.*at >= 1; })) shape.clear();
  }
}

void Triangles::Add(Shape& shape, SDL_Texture* texture, const std::vector<Vector2>& window, const Order& order,
                    bool isTilted) {
  if (IsInvisible(shape)) return;
  constexpr float farthest = 1e9f;  // farther corners would be too imprecise after clipping
  auto isReal = [](const Corner& c) {
    return std::abs(c.At.X) + std::abs(c.At.Y) < farthest && std::isfinite(c.At.Z + c.U + c.V);
  };
  if (!std::ranges::all_of(shape, isReal)) return;  // an effect may have divided by zero
  if (texture) CutToTexture(shape);
  CutTo(window, shape);
  if (shape.size() < 3) return;
  if (isTilted) return AddPieces(shape, texture, order, true);
  // Rounded to whole pixels: a software renderer truncates positions, which leaves gaps between neighbours.
  if (IsUpright(shape)) {
    for (Corner& corner : shape) corner.At = {std::round(corner.At.X), std::round(corner.At.Y), 0};
  }
  if (MakeRectangle(shape, texture)) {
    AddTo(RunWith(texture, order), shape);
  } else {
    AddPieces(shape, texture, order);
  }
}

static Vector2 SizeOf(SDL_Texture* texture) {
  int width = 1;
  int height = 1;
  if (texture) SDL_QueryTexture(texture, nullptr, nullptr, &width, &height);
  return {float(width), float(height)};
}

// True if the diagonal between the two triangles of a rectangle goes from the upper left to the lower right.
static bool IsFalling(Vector2 diagonal) { return diagonal.X * diagonal.Y < 0; }

// The number of texture pixels between two positions, rounded as in the software renderer.
static int32_t PixelsBetween(float from, float to, float size) { return int32_t(to * size - std::floor(from * size)); }

// Prepares a rectangle that a software renderer can copy as a whole. For that, the triangles must share this diagonal,
// the corners must match exactly, and it must show at least one texture pixel, otherwise it would be white.
bool Triangles::MakeRectangle(Shape& shape, SDL_Texture* texture) {
  if (shape.size() != 4) return false;
  const bool isUpright = IsUpright(shape);
  if (isUpright && !IsFalling(Flat(shape[0]) - Flat(shape[2]))) std::ranges::rotate(shape, shape.begin() + 1);
  const Corner& start = shape[0];
  const Corner& end = shape[2];
  const Vector2 size = SizeOf(texture);
  bool isWhole = isUpright && start.Color == end.Color;
  if (texture) {
    const auto& [from, to] = start.At.X < end.At.X ? std::tie(start, end) : std::tie(end, start);
    isWhole &= PixelsBetween(from.U, to.U, size.X) != 0 && PixelsBetween(from.V, to.V, size.Y) != 0;
  }
  for (size_t i : {1, 3}) {
    const bool isBelowStart = shape[i].At.X == start.At.X;
    const Corner& column = isBelowStart ? start : end;
    const Corner& row = isBelowStart ? end : start;
    isWhole &= shape[i].Color == start.Color;
    isWhole &= std::max(std::abs(shape[i].U - column.U), std::abs(shape[i].V - row.V)) < 1e-4f;
    if (isWhole) shape[i] = {{column.At.X, row.At.Y, 0}, start.Color, column.U, row.V};
  }
  return isWhole;
}

static float Snapped(float place) {  // rounds nearly whole positions, so that neighbours share their edge
  const float whole = std::round(place);
  return std::abs(place - whole) < 0.01f ? whole : place;
}

// Adds a shape as triangles. A software renderer multiplies area and texture position in 32 bits, so large triangles
// would overflow and show random memory; they are divided.
void Triangles::AddPieces(const Shape& shape, SDL_Texture* texture, const Order& order, bool isTilted) {
  Run& run = RunWith(texture, order, texture && (isTilted || !IsUpright(shape)) && HasOneColor(shape));
  constexpr float most = 1 << 23;
  constexpr float step = 30;
  Vector2 low = Flat(shape[0]);
  Vector2 high = low;
  float farthest = 1;
  const Vector2 size = SizeOf(texture);
  for (const Corner& corner : shape) {
    low = {std::min(low.X, corner.At.X), std::min(low.Y, corner.At.Y)};
    high = {std::max(high.X, corner.At.X), std::max(high.Y, corner.At.Y)};
    farthest = std::max({farthest, corner.U * size.X, corner.V * size.Y});
  }
  auto add = [&](Shape& piece) {
    if (piece.size() < 3) return;
    for (Corner& corner : piece) corner.At = {Snapped(corner.At.X), Snapped(corner.At.Y), 0};
    if (piece.size() == 4 && IsFalling(Flat(piece[0]) - Flat(piece[2]))) std::ranges::rotate(piece, piece.begin() + 1);
    AddTo(run, piece);
  };
  if ((high.X - low.X) * (high.Y - low.Y) * farthest < most) {
    Shape whole = shape;
    return add(whole);
  }
  for (float x = std::floor(low.X / step) * step; x < high.X; x += step) {
    Shape column = shape;
    Cut(column, [x](const Corner& corner) { return corner.At.X - x; });
    Cut(column, [x](const Corner& corner) { return x + step - corner.At.X; });
    for (float y = std::floor(low.Y / step) * step; y < high.Y; y += step) {
      Shape piece = column;
      Cut(piece, [y](const Corner& corner) { return corner.At.Y - y; });
      Cut(piece, [y](const Corner& corner) { return y + step - corner.At.Y; });
      add(piece);
    }
  }
}

Triangles::Run& Triangles::RunWith(SDL_Texture* texture, const Order& order, bool isTurned) {
  std::vector<Run>& runs = _runs[order];
  if (runs.empty() || runs.back().Texture != texture || runs.back().IsTurned || isTurned) {
    runs.push_back({texture, isTurned, {}});
  }
  return runs.back();
}

void Triangles::AddTo(Run& run, const Shape& shape) const {
  auto add = [&](const Corner& corner) {
    // The renderer rejects the whole run if one position is outside the texture.
    run.Points.push_back({{corner.At.X, _height - corner.At.Y},
                          Seen(corner.Color),
                          {std::clamp(corner.U, 0.0f, 1.0f), std::clamp(corner.V, 0.0f, 1.0f)}});
  };
  for (size_t i = 1; i + 1 < shape.size(); ++i) {
    add(shape[0]);
    add(shape[i]);
    add(shape[i + 1]);
  }
}

bool Triangles::Run::operator==(const Run& other) const {
  return Texture == other.Texture && Points.size() == other.Points.size() &&
         std::memcmp(Points.data(), other.Points.data(), Points.size() * sizeof(SDL_Vertex)) == 0;
}

void Triangles::Draw(SDL_Renderer* renderer, SmoothRenderer* edges) const {
  SDL_SetRenderDrawColor(renderer, 32, 32, 40, 255);
  SDL_RenderClear(renderer);
  SDL_SetRenderDrawBlendMode(renderer, SDL_BLENDMODE_BLEND);  // of areas without a texture
  for (const auto& [order, runs] : _runs) {
    for (const Run& run : runs) {
      if (edges && run.IsTurned) {
        edges->Draw(run.Texture, run.Points);
      } else {
        SDL_RenderGeometry(renderer, run.Texture, run.Points.data(), int(run.Points.size()), nullptr, 0);
      }
    }
  }
}

}  // namespace Engine
