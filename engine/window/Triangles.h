#pragma once

#include <SDL.h>

#include <algorithm>
#include <map>
#include <tuple>
#include <vector>

#include "engine/core/Math.h"
#include "engine/window/SmoothRenderer.h"

namespace Engine {

struct Corner {  // in pixels from the lower left
  Vector3 At;
  Engine::Color Color;
  float U = 0, V = 0;  // texture position, 0..1 from the top
};
using Shape = std::vector<Corner>;  // convex

inline Vector2 Flat(Vector3 at) { return {at.X, at.Y}; }
inline Vector2 Flat(Vector2 at) { return at; }
inline Vector2 Flat(const Corner& corner) { return Flat(corner.At); }
inline Vector2 Between(Vector2 a, Vector2 b, float share) { return a + (b - a) * share; }
inline Corner Between(const Corner& a, const Corner& b, float share) {
  return {a.At + (b.At - a.At) * share, a.Color + (b.Color - a.Color) * share, a.U + (b.U - a.U) * share,
          a.V + (b.V - a.V) * share};
}
inline float Area(Vector2 a, Vector2 b) { return a.X * b.Y - a.Y * b.X; }
inline float AreaOf(const std::vector<Vector2>& shape) {  // negative if the corners run clockwise
  float area = 0;
  for (size_t i = 2; i < shape.size(); ++i) area += Area(shape[i - 1] - shape[0], shape[i] - shape[0]) / 2;
  return area;
}

// Keeps the part of a convex shape where `height` is 0 or greater.
template <class Point, class F>
void Cut(std::vector<Point>& shape, F height) {
  if (std::ranges::all_of(shape, [&](const Point& point) { return height(point) >= 0; })) return;
  std::vector<Point> left;
  for (size_t i = 0; i < shape.size(); ++i) {
    const Point& from = shape[i];
    const Point& to = shape[(i + 1) % shape.size()];
    const float start = height(from);
    const float end = height(to);
    if (start >= 0) left.push_back(from);
    if ((start >= 0) != (end >= 0)) left.push_back(Between(from, to, start / (start - end)));
  }
  shape = std::move(left);
}

// Keeps the part of a shape inside a convex window, whose corners run counter-clockwise.
template <class Point>
void CutTo(const std::vector<Vector2>& window, std::vector<Point>& shape) {
  if (window.empty()) shape.clear();
  for (size_t i = 0; i < window.size() && !shape.empty(); ++i) {
    const Vector2 from = window[i];
    const Vector2 along = window[(i + 1) % window.size()] - from;
    Cut(shape, [&](const Point& point) { return Area(along, Flat(point) - from); });
  }
}

// Collects everything visible as triangles that a software renderer can also draw correctly.
class Triangles {
 public:
  using Order = std::tuple<bool, float, int32_t>;  // Canvas::DrawOrder

  void Begin(float height);
  // isTilted: the shape belongs to something tilted, even if it looks upright itself.
  void Add(Shape& shape, SDL_Texture* texture, const std::vector<Vector2>& window, const Order& order,
           bool isTilted = false);
  static bool IsUpright(const Shape& shape);
  bool HasChanged() const { return _runs != _last; }                          // compared with the previous picture
  void Draw(SDL_Renderer* renderer, SmoothRenderer* smooth = nullptr) const;  // smooth: draws the rotated shapes

 private:
  struct Run {  // triangles with the same texture, drawn at once
    SDL_Texture* Texture = nullptr;
    bool NeedsSmoothEdges = false;  // a single rotated or tilted shape of one colour
    std::vector<SDL_Vertex> Points;
    bool operator==(const Run& other) const;
  };

  Run& RunWith(SDL_Texture* texture, const Order& order, bool needsSmoothEdges = false);
  void AddTo(Run& run, const Shape& shape) const;

  float _height = 0;
  std::map<Order, std::vector<Run>> _runs, _last;
};

}  // namespace Engine
