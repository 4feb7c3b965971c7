#include "source/Features/AllianceWars/Map/HealthSegments.h"

#include <cmath>

namespace Quib {

DESCRIBE(HealthSegments, Engine::MeshEffect, Count, _width);
DESCRIBE(HealthSegmentsBinding, Binding);

void HealthSegments::Modify(Engine::VertexList& mesh) {
  if (mesh.Quads.size() < 4) return;
  const std::vector<Engine::Vertex> whole(mesh.Quads.begin(), mesh.Quads.begin() + 4);
  const float left = whole[0].Position.X, right = whole[1].Position.X;
  mesh.Quads.clear();
  for (int32_t i = 1; i < Count; ++i) {
    const float middle = std::lerp(left, right, float(i) / float(Count));
    for (size_t corner = 0; corner < 4; ++corner) {
      const bool isLeft = corner == 0 || corner == 3;
      mesh.Quads.push_back(whole[corner]);
      mesh.Quads.back().Position.X = middle + (isLeft ? -_width : _width) / 2;
    }
  }
}

void HealthSegmentsBinding::SetValue(const Engine::Any& value) {
  constexpr float scale = 255;
  Owner().Require<HealthSegments>().Count = int32_t(std::lround(Engine::FromAny<float>(value) * scale));
}

}  // namespace Quib
