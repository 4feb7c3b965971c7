/*
 * Each effect writes the same values to all vertices of a graphic, so the shader finds them
 * constant over its whole area. The order of effects matters where they share a channel:
 * SaturationAsUV2 changes just W of Uv[2], and ColorAsUV2 would set that back to 0 if it ran
 * afterwards.
 */
#include "source/Common/Components/Unused/VertexEffects.h"

namespace Quib {

DESCRIBE(ColorAsUV2, Engine::MeshEffect, Highlight, Shadow);
DESCRIBE(SaturationAsUV2, Engine::MeshEffect, Saturation);
DESCRIBE(CoordinatesAsOpenValues, Engine::MeshEffect, Coordinates, ValueType, Color, X, Y, Z, W);

void ColorAsUV2::Modify(Engine::VertexList& mesh) {
  const auto packed = [](float highlight, float shadow) {
    // A highlight of 0.5 and a shadow of 0.25 give 5000 + 2500 / 100000, about 5000.025. For a
    // shadow from 0 to 1 the second part is at most 0.1, so it can't reach the whole number.
    return float(Engine::RoundEven(highlight * 10'000)) + float(Engine::RoundEven(shadow * 10'000)) / 100'000;
  };
  const Engine::Vector4 both{packed(Highlight.R, Shadow.R), packed(Highlight.G, Shadow.G),
                             packed(Highlight.B, Shadow.B), 0};
  for (Engine::Vertex& vertex : mesh.Quads) vertex.Uv[2] = both;
}

void SaturationAsUV2::Modify(Engine::VertexList& mesh) {
  for (Engine::Vertex& vertex : mesh.Quads) vertex.Uv[2].W = -Saturation;
}

void CoordinatesAsOpenValues::Modify(Engine::VertexList& mesh) {
  if (ValueType == "Float") _final = {X, Y, Z, W};
  if (ValueType == "Color") _final = {Color.R, Color.G, Color.B, Color.A};
  for (Engine::Vertex& vertex : mesh.Quads) {
    if (Coordinates == Channel::uv1) vertex.Uv[1] = _final;
    if (Coordinates == Channel::uv2) vertex.Uv[2] = _final;
    if (Coordinates == Channel::normal) vertex.Normal = {_final.X, _final.Y, _final.Z};
    if (Coordinates == Channel::tangent) vertex.Tangent = _final;
  }
}

}  // namespace Quib
