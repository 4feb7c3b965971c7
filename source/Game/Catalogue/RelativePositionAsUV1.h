#pragma once

#include "engine/ui/Graphic.h"

namespace Quib {

// Tells the shader where on its quad each corner lies, from 0 to 1.
class RelativePositionAsUV1 : public Engine::MeshEffect {
 public:
  void Modify(Engine::VertexList& mesh) override;

 private:
  bool UseGlobalX = false, UseGlobalY = false;  // on the whole mesh instead, with the origin
  Engine::Vector2 tiling{1, 1}, offset;
  DESCRIBED(RelativePositionAsUV1)
};

}  // namespace Quib
