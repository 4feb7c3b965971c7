#include "source/Common/Bindings/BarMarksBinding.h"

#include <cmath>

namespace Quib {

DESCRIBE(BarMarks, Engine::MeshEffect, _width, _mostParts);
DESCRIBE(BarMarksBinding, Binding);

void BarMarks::Modify(Engine::VertexList& mesh) {
  if (mesh.Quads.size() < 4) return;
  const std::vector<Engine::Vertex> whole(mesh.Quads.begin(), mesh.Quads.begin() + 4);
  const float left = whole[0].Position.X, right = whole[1].Position.X;
  mesh.Quads.clear();
  if (PartCount > _mostParts) return;
  for (int32_t i = 1; i < PartCount; ++i) {
    const float middle = std::lerp(left, right, float(i) / float(PartCount));
    for (size_t corner = 0; corner < 4; ++corner) {
      const bool isLeft = corner == 0 || corner == 3;
      mesh.Quads.push_back(whole[corner]);
      mesh.Quads.back().Position.X = middle + (isLeft ? -_width : _width) / 2;
    }
  }
}

void BarMarksBinding::SetValue(const Engine::Any& value) {
  Owner().Require<BarMarks>().PartCount = int32_t(std::lround(value.ToNumber() * (value.Is<int32_t>() ? 1 : 255)));
}

}  // namespace Quib
