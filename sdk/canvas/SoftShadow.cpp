#include "sdk/canvas/SoftShadow.h"

#include <numbers>

namespace Kestrix::Canvas {

DESCRIBE(SoftShadow, Engine::ShadowEffect, Width, Softness);

// Draws copies of the characters in rings around them, the widest ring first.
void SoftShadow::Modify(Engine::VertexList& mesh) {
  static constexpr int32_t rings = 3, copies = 8;
  const std::vector<Engine::Vertex> letters = std::exchange(mesh.Quads, {});
  const auto add = [&](float radius, float opacity) {
    for (int32_t copy = 0; copy < (radius > 0 ? copies : 1); ++copy) {
      const float angle = 2 * std::numbers::pi_v<float> * float(copy) / copies;
      const Engine::Vector2 offset =
          Distance + Engine::Vector2{std::cos(angle), std::sin(angle)} * std::max(0.0f, radius);
      for (Engine::Vertex vertex : letters) {
        vertex.Position += {offset.X, offset.Y, 0};
        vertex.Color = {Color.R, Color.G, Color.B, Color.A * vertex.Color.A * opacity};
        mesh.Quads.push_back(vertex);
      }
    }
  };
  for (int32_t ring = rings; ring > 0 && Softness > 0; --ring) {
    add(Width + Softness * (float(ring) / rings - 0.5f), 0.5f / rings);
  }
  add(Width - Softness / 2, 1);
  mesh.Quads.insert(mesh.Quads.end(), letters.begin(), letters.end());
}

}  // namespace Kestrix::Canvas
