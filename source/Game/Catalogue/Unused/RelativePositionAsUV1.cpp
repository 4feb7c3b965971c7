#include "source/Game/Catalogue/Unused/RelativePositionAsUV1.h"

#include <algorithm>

namespace Quib {

DESCRIBE(RelativePositionAsUV1, Engine::MeshEffect, UseGlobalX, UseGlobalY, tiling, offset);

struct Span {
  float From, To;
  float PlaceOf(float value) const { return From == To ? 0 : std::clamp((value - From) / (To - From), 0.0f, 1.0f); }
};

static Span SpanOf(std::span<const Engine::Vertex> corners, float Engine::Vector3::* axis, Span span) {
  for (const Engine::Vertex& corner : corners) {
    span.From = std::min(span.From, corner.Position.*axis);
    span.To = std::max(span.To, corner.Position.*axis);
  }
  return span;
}

void RelativePositionAsUV1::Modify(Engine::VertexList& mesh) {
  using Engine::Vector3;
  const std::span<Engine::Vertex> all = mesh.Quads;
  const Span wholeX = SpanOf(all, &Vector3::X, {}), wholeY = SpanOf(all, &Vector3::Y, {});
  for (size_t first = 0; first < all.size(); first += 4) {
    const auto quad = all.subspan(first, std::min<size_t>(4, all.size() - first));
    const Vector3 corner = quad[0].Position;
    const Span x = UseGlobalX ? wholeX : SpanOf(quad, &Vector3::X, {corner.X, corner.X});
    const Span y = UseGlobalY ? wholeY : SpanOf(quad, &Vector3::Y, {corner.Y, corner.Y});
    for (Engine::Vertex& vertex : quad) {
      vertex.Uv[1] = {x.PlaceOf(vertex.Position.X) * tiling.X + offset.X,
                      y.PlaceOf(vertex.Position.Y) * tiling.Y + offset.Y, 0, 0};
    }
  }
}

}  // namespace Quib
