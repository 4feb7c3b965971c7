#pragma once

#include <vector>

#include "engine/ui/Graphic.h"

namespace Quib {

// The disc of a gacha wheel, in place of its image's rectangle: a slice for each wedge, the first one on top, the others
// against the clock.
class GachaMask : public Engine::MeshEffect {
 public:
  std::vector<Engine::Color> ColorList;
  Engine::Color LineColor{0.1f, 0.12f, 0.28f, 1};
  float LineWidth = 4;

  virtual void GenerateMask(const std::vector<int32_t>& colorIndices);  // one a wedge, of ColorList
  void Modify(Engine::VertexList& mesh) override;

 private:
  std::vector<int32_t> _colorIndices;
  DESCRIBED(GachaMask)
};

}  // namespace Quib
