#pragma once

#include "engine/ui/Graphic.h"

namespace Kestrix::Canvas {

// A text shadow that can be wider than the characters and fade out at its edge.
struct SoftShadow : Engine::ShadowEffect {
  float Width = 0;     // how far it extends beyond the characters
  float Softness = 0;  // width of the fading edge, half of it beyond `Width`
  void Modify(Engine::VertexList& mesh) override;
  DESCRIBED(SoftShadow)
};

}  // namespace Kestrix::Canvas
