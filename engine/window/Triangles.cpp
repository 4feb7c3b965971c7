#include "engine/window/Triangles.h"

#include <cmath>
#include <cstring>

namespace Engine {

void Triangles::Begin(float height) {
  _height = height;
  _last = std::exchange(_runs, {});
}

static SDL_Color ToSdlColor(const Color& color) {
  const auto channel = [](float value) { return uint8_t(std::lround(std::clamp(value, 0.0f, 1.0f) * 255)); };
  return {channel(color.R), channel(color.G), channel(color.B), channel(color.A)};
}

static bool HasOneColor(const Shape& shape) {
  return std::ranges::all_of(shape, [first = ToSdlColor(shape[0].Color)](const Corner& corner) {
    const SDL_Color color = ToSdlColor(corner.Color);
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

static Vector2 SizeOf(SDL_Texture* texture) {
  int width = 1;
  int height = 1;
  if (texture) SDL_QueryTexture(texture, nullptr, nullptr, &width, &height);
  return {float(width), float(height)};
}

// ---- Workarounds for faults of a software renderer, in the order in which Add uses them

// The renderer would process all pixels of a transparent shape, such as a large area that only receives taps.
static bool IsInvisible(const Shape& shape) {
  return std::ranges::all_of(shape, [](const Corner& corner) { return ToSdlColor(corner.Color).a == 0; });
}

// False if an effect has divided by zero, or if a corner is so far away that clipping would be imprecise.
static bool IsValid(const Shape& shape) {
  constexpr float farthest = 1e9f;
  return std::ranges::all_of(shape, [](const Corner& corner) {
    return std::abs(corner.At.X) + std::abs(corner.At.Y) < farthest && std::isfinite(corner.At.Z + corner.U + corner.V);
  });
}

// Outside the texture, the renderer would read beyond its memory.
static void CutToTexture(Shape& shape) {
  for (float Corner::* at : {&Corner::U, &Corner::V}) {
    Cut(shape, [at](const Corner& corner) { return corner.*at; });
    Cut(shape, [at](const Corner& corner) { return 1 - corner.*at; });
    if (std::ranges::all_of(shape, [at](const Corner& corner) { return corner.*at >= 1; })) shape.clear();
  }
}

// The renderer truncates positions, which would leave gaps between neighbours.
static void SnapToPixels(Shape& shape) {
  for (Corner& corner : shape) corner.At = {std::round(corner.At.X), std::round(corner.At.Y), 0};
}

// Makes the two triangles of a rectangle share the diagonal that falls from the upper left to the lower right, or the
// other one. Only with a falling diagonal, the renderer copies the rectangle as a whole.
static void SetDiagonal(Shape& shape, bool isFalling) {
  const Vector2 diagonal = Flat(shape[0]) - Flat(shape[2]);
  if ((diagonal.X * diagonal.Y < 0) != isFalling) std::ranges::rotate(shape, shape.begin() + 1);
}

// If the copied part of a texture has no whole pixel, counted like this, the renderer draws white instead.
static bool HasPixels(const Corner& upperLeft, const Corner& lowerRight, SDL_Texture* texture) {
  const auto count = [](float from, float to, float size) { return int32_t(to * size - std::floor(from * size)); };
  const Vector2 size = SizeOf(texture);
  return count(upperLeft.U, lowerRight.U, size.X) != 0 && count(upperLeft.V, lowerRight.V, size.Y) != 0;
}

// Returns false if the shape can't be copied as a whole. Otherwise makes its corners match exactly, as that requires.
static bool MakeRectangle(Shape& shape, SDL_Texture* texture) {
  if (shape.size() != 4 || !Triangles::IsUpright(shape)) return false;
  SetDiagonal(shape, true);
  const Corner& start = shape[0];
  const Corner& end = shape[2];
  if (start.Color != end.Color) return false;
  const bool isStartLeft = start.At.X < end.At.X;
  if (texture && !HasPixels(isStartLeft ? start : end, isStartLeft ? end : start, texture)) return false;
  for (size_t i : {1, 3}) {
    const bool isBelowStart = shape[i].At.X == start.At.X;
    const Corner& column = isBelowStart ? start : end;
    const Corner& row = isBelowStart ? end : start;
    if (shape[i].Color != start.Color) return false;
    if (std::max(std::abs(shape[i].U - column.U), std::abs(shape[i].V - row.V)) >= 1e-4f) return false;
    shape[i] = {{column.At.X, row.At.Y, 0}, start.Color, column.U, row.V};
  }
  return true;
}

// The renderer multiplies area and texture position in 32 bits. For a large shape that would overflow and show random
// memory, so the shape is divided into tiles.
static std::vector<Shape> SplitLargeArea(const Shape& shape, SDL_Texture* texture) {
  constexpr float maxAreaTimesTexture = 1 << 23;
  constexpr float tileSize = 30;
  Vector2 low = Flat(shape[0]);
  Vector2 high = low;
  float farthest = 1;
  const Vector2 size = SizeOf(texture);
  for (const Corner& corner : shape) {
    low = {std::min(low.X, corner.At.X), std::min(low.Y, corner.At.Y)};
    high = {std::max(high.X, corner.At.X), std::max(high.Y, corner.At.Y)};
    farthest = std::max({farthest, corner.U * size.X, corner.V * size.Y});
  }
  if ((high.X - low.X) * (high.Y - low.Y) * farthest < maxAreaTimesTexture) return {shape};
  std::vector<Shape> tiles;
  for (float x = std::floor(low.X / tileSize) * tileSize; x < high.X; x += tileSize) {
    Shape column = shape;
    Cut(column, [x](const Corner& corner) { return corner.At.X - x; });
    Cut(column, [x](const Corner& corner) { return x + tileSize - corner.At.X; });
    for (float y = std::floor(low.Y / tileSize) * tileSize; y < high.Y; y += tileSize) {
      Shape tile = column;
      Cut(tile, [y](const Corner& corner) { return corner.At.Y - y; });
      Cut(tile, [y](const Corner& corner) { return y + tileSize - corner.At.Y; });
      if (tile.size() >= 3) tiles.push_back(std::move(tile));
    }
  }
  return tiles;
}

// Rounds positions that are nearly whole, so that neighbours share their edge.
static void JoinEdges(Shape& shape) {
  const auto joined = [](float position) {
    const float whole = std::round(position);
    return std::abs(position - whole) < 0.01f ? whole : position;
  };
  for (Corner& corner : shape) corner.At = {joined(corner.At.X), joined(corner.At.Y), 0};
}

// ---- Shapes become triangles

void Triangles::Add(Shape& shape, SDL_Texture* texture, const std::vector<Vector2>& window, const Order& order,
                    bool isTilted) {
  if (IsInvisible(shape) || !IsValid(shape)) return;
  if (texture) CutToTexture(shape);
  CutTo(window, shape);
  if (shape.size() < 3) return;
  if (!isTilted) {
    if (IsUpright(shape)) SnapToPixels(shape);
    if (MakeRectangle(shape, texture)) return AddTo(RunWith(texture, order), shape);
  }
  const bool needsSmoothEdges = texture && (isTilted || !IsUpright(shape)) && HasOneColor(shape);
  Run& run = RunWith(texture, order, needsSmoothEdges);
  for (Shape& piece : SplitLargeArea(shape, texture)) {
    JoinEdges(piece);
    if (piece.size() == 4) SetDiagonal(piece, false);  // so that it isn't copied as a rectangle
    AddTo(run, piece);
  }
}

Triangles::Run& Triangles::RunWith(SDL_Texture* texture, const Order& order, bool needsSmoothEdges) {
  std::vector<Run>& runs = _runs[order];
  if (runs.empty() || runs.back().Texture != texture || runs.back().NeedsSmoothEdges || needsSmoothEdges) {
    runs.push_back({texture, needsSmoothEdges, {}});
  }
  return runs.back();
}

void Triangles::AddTo(Run& run, const Shape& shape) const {
  auto add = [&](const Corner& corner) {
    // The renderer rejects the whole run if one position is outside the texture.
    run.Points.push_back({{corner.At.X, _height - corner.At.Y},
                          ToSdlColor(corner.Color),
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

void Triangles::Draw(SDL_Renderer* renderer, SmoothRenderer* smooth) const {
  SDL_SetRenderDrawColor(renderer, 32, 32, 40, 255);
  SDL_RenderClear(renderer);
  SDL_SetRenderDrawBlendMode(renderer, SDL_BLENDMODE_BLEND);  // of areas without a texture
  for (const auto& [order, runs] : _runs) {
    for (const Run& run : runs) {
      if (smooth && run.NeedsSmoothEdges) {
        smooth->Draw(run.Texture, run.Points);
      } else {
        SDL_RenderGeometry(renderer, run.Texture, run.Points.data(), int(run.Points.size()), nullptr, 0);
      }
    }
  }
}

}  // namespace Engine
