#pragma once

#include <utility>
#include <vector>

#include "engine/core/Any.h"
#include "engine/core/Math.h"

namespace Engine {

struct CurveKey {  // with the slopes at which the curve comes in and goes out; given as [time, value] they are flat
  float Time = 0, Value = 0, In = 0, Out = 0;
  bool operator==(const CurveKey&) const = default;
};
struct Curve {  // cubic; outside the keys the end values; empty: 0
  std::vector<CurveKey> Keys;
  float At(float time) const;
  float LastTime() const { return Keys.empty() ? 0 : Keys.back().Time; }
  static Curve Linear(float t0, float v0, float t1, float v1);
  bool operator==(const Curve&) const = default;
};
struct Gradient {
  std::vector<std::pair<float, Color>> Keys;
  Color At(float f) const;
  bool operator==(const Gradient&) const = default;
};

bool ReadData(const Any& data, Curve& target);     // [[time, value], [time, value, in, out], …]
bool ReadData(const Any& data, Gradient& target);  // [[place, colour], …]
Any WriteData(const Curve& value);
Any WriteData(const Gradient& value);

}  // namespace Engine
