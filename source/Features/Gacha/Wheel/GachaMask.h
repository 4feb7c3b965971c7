#pragma once

#include <vector>

#include "engine/ui/Graphic.h"

namespace Quib {

// Draws the disc of a gacha wheel in place of its image's rectangle: one slice for each wedge, anticlockwise from the
// top.
class GachaMask : public Engine::MeshEffect {
 public:
  std::vector<Engine::Color> ColorList;
  Engine::Color LineColor{0.1f, 0.12f, 0.28f, 1};
  float LineWidth = 4;

  virtual void GenerateMask(const std::vector<int32_t>& colorIndices);  // one index into ColorList for each wedge
  void Modify(Engine::VertexList& mesh) override;

 private:
  std::vector<int32_t> _colorIndices;
  DESCRIBED(GachaMask)
};

}  // namespace Quib
