#include "source/Features/Gacha/Wheel/GachaMask.h"

#include <cmath>
#include <numbers>

namespace Quib {

DESCRIBE(GachaMask, Engine::MeshEffect, ColorList, LineColor, LineWidth);

void GachaMask::GenerateMask(const std::vector<int32_t>& colorIndices) { _colorIndices = colorIndices; }

static Engine::Vector2 Towards(float turns) {  // anticlockwise from the top
  const float angle = turns * 2 * std::numbers::pi_v<float>;
  return {-std::sin(angle), std::cos(angle)};
}

namespace {
struct Disc {
  Engine::Vertex Middle;
  float Radius;
  std::vector<Engine::Vertex> Quads;

  void Add(const Engine::Color& color, std::initializer_list<Engine::Vector2> corners) {
    for (const Engine::Vector2 corner : corners) {
      Engine::Vertex& vertex = Quads.emplace_back(Middle);
      vertex.Position.X += corner.X;
      vertex.Position.Y += corner.Y;
      vertex.Color = color;
    }
  }
  void AddSlice(const Engine::Color& color, float from, float to) {
    static constexpr float finest = 1 / 60.0f;  // of a turn: smaller slices wouldn't look rounder
    const int32_t parts = std::max(1, int32_t(std::ceil((to - from) / finest)));
    const auto rim = [&](int32_t part) { return Towards(from + (to - from) * float(part) / float(parts)) * Radius; };
    for (int32_t part = 0; part < parts; ++part) Add(color, {rim(part + 1), rim(part), {}, {}});
  }
  void AddLine(const Engine::Color& color, float turns, float width) {
    const Engine::Vector2 direction = Towards(turns), side = Engine::Vector2{direction.Y, -direction.X} * (width / 2);
    Add(color, {direction * Radius - side, direction * Radius + side, side, side * -1});
  }
};
}  // namespace

void GachaMask::Modify(Engine::VertexList& mesh) {
  if (mesh.Quads.size() < 4 || _colorIndices.empty()) return;
  const Engine::Vector3 corner = mesh.Quads[0].Position, opposite = mesh.Quads[2].Position;
  Disc disc{mesh.Quads[0], std::abs(opposite.X - corner.X) / 2, {}};
  disc.Middle.Position = (corner + opposite) * 0.5f;
  const auto count = float(_colorIndices.size());
  for (size_t i = 0; i < _colorIndices.size(); ++i) {
    const auto color = size_t(_colorIndices[i]);
    if (color < ColorList.size()) disc.AddSlice(ColorList[color], (float(i) - 0.5f) / count, (float(i) + 0.5f) / count);
  }
  for (size_t i = 0; i < _colorIndices.size() && count > 1; ++i) {
    disc.AddLine(LineColor, (float(i) + 0.5f) / count, LineWidth);
  }
  mesh.Quads = std::move(disc.Quads);
}

}  // namespace Quib
