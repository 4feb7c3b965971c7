#pragma once

#include <utility>
#include <vector>

#include "engine/core/Any.h"
#include "engine/core/Math.h"

namespace Engine {

struct CurveKey {  // with incoming and outgoing slope; both are 0 if the data give only [time, value]
  float Time = 0, Value = 0, In = 0, Out = 0;
  bool operator==(const CurveKey&) const = default;
};
struct Curve {  // cubic; constant before the first and after the last key; 0 if empty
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
