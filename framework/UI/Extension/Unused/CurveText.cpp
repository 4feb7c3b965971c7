#include "framework/UI/Extension/Unused/CurveText.h"

#include <numbers>

#include "engine/core/Error.h"

namespace Morvent {

DESCRIBE(CurveText, Engine::MeshEffect, TextComponent, Radius, Offset);

void CurveText::ModifyMesh(Engine::VertexList& mesh) {
  if (!TextComponent) TextComponent = Owner().Find<Engine::Label>();
  if (!TextComponent || !IsActiveAndEnabled()) return;
  std::vector<Engine::Vertex> stream = mesh.Triangles();
  if (stream.empty()) return;
  constexpr float pi = std::numbers::pi_v<float>;
  const float start = FindStart(stream);
  for (Engine::Vertex& vertex : stream) {
    float angle = Offset * pi / 180 - (vertex.Position.X + start) / Radius + pi / 2;
    float distance = Radius + vertex.Position.Y;
    vertex = Copy(vertex, {distance * std::cos(angle), distance * std::sin(angle) - Radius, 0});
  }
  mesh.SetTriangles(stream);
}

// Returns the offset that moves the beginning, middle or end of the text to the top of the circle.
float CurveText::FindStart(const std::vector<Engine::Vertex>& stream) const {
  const std::string& alignment = TextComponent->Alignment;
  if (alignment.ends_with("Left")) return -stream[4].Position.X;  // lower left corner of the first character
  if (alignment.ends_with("Center")) return 0;
  if (!alignment.ends_with("Right")) throw Engine::OutOfRangeError("Unknown alignment " + alignment, "alignment");
  float start = 0;
  for (const Engine::Vertex& vertex : stream) {
    if (start < vertex.Position.X) start = -vertex.Position.X;
  }
  return start;
}

Engine::Vertex CurveText::Copy(const Engine::Vertex& reference, Engine::Vector3 position) {
  Engine::Vertex copy = reference;
  copy.Position = position;
  copy.Uv[2] = copy.Uv[3] = {};
  return copy;
}

}  // namespace Morvent
