#pragma once

#include "engine/ui/Graphic.h"

namespace Quib {

// Bevelled letters with a gradient.
class FontFX : public Engine::MeshEffect {
 public:
  Engine::Color BevelShadowColor{0, 0, 0, 1}, BevelHighlightColor;
  Engine::Color GradientStartColor, GradientEndColor;

  void Modify(Engine::VertexList& mesh) override;
  DESCRIBED(FontFX)
};

}  // namespace Quib
