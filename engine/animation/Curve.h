#pragma once

#include "engine/core/Math.h"
#include "engine/core/Type.h"

namespace Engine {

struct CurveKey {
  float Time = 0, Value = 0, In = 0, Out = 0;
};  // tangents; given as [time, value] they are flat
struct Curve {
  std::vector<CurveKey> Keys;
  float At(float time) const;
  float LastTime() const;
  static Curve Linear(float t0, float v0, float t1, float v1);
};  // cubic; end values outside; empty: 0
struct Gradient {
  std::vector<std::pair<float, Color>> Keys;
  Color At(float f) const;
};

}  // namespace Engine
