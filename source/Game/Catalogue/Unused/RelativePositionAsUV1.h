#pragma once

#include "engine/ui/Graphic.h"

namespace Quib {

// Passes the position of each corner on its quad to the shader, from 0 to 1.
class RelativePositionAsUV1 : public Engine::MeshEffect {
 public:
  void Modify(Engine::VertexList& mesh) override;

 private:
  // If set, measures on the whole mesh, the origin included, and not on each quad.
  bool UseGlobalX = false, UseGlobalY = false;
  Engine::Vector2 tiling{1, 1}, offset;
  DESCRIBED(RelativePositionAsUV1)
};

}  // namespace Quib
