#pragma once

#include "engine/ui/Graphic.h"

namespace Kestrix::Canvas {

// A shadow that may be wider than its letters, and fade away at its edge.
struct SoftShadow : Engine::ShadowEffect {
  float Width = 0;     // how far it reaches beyond the letters
  float Softness = 0;  // how broad its edge is, half of it beyond `Width`
  void Modify(Engine::VertexList& mesh) override;
  DESCRIBED(SoftShadow)
};

}  // namespace Kestrix::Canvas
