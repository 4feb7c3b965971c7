#include "engine/animation/Curve.h"

#include <algorithm>

#include "engine/core/Type.h"

namespace Engine {

float Curve::At(float time) const {
  if (Keys.empty()) return 0;
  auto next =
      std::upper_bound(Keys.begin(), Keys.end(), time, [](float t, const CurveKey& key) { return t < key.Time; });
  if (next == Keys.begin()) return next->Value;
  if (next == Keys.end()) return Keys.back().Value;
  const CurveKey& a = *std::prev(next);
  const CurveKey& b = *next;
  float length = b.Time - a.Time;
  float f = (time - a.Time) / length;
  float f2 = f * f;
  float f3 = f2 * f;
  return (2 * f3 - 3 * f2 + 1) * a.Value + (f3 - 2 * f2 + f) * length * a.Out + (3 * f2 - 2 * f3) * b.Value +
         (f3 - f2) * length * b.In;
}

Curve Curve::Linear(float t0, float v0, float t1, float v1) {
  float slope = t1 == t0 ? 0 : (v1 - v0) / (t1 - t0);
  return {{{t0, v0, slope, slope}, {t1, v1, slope, slope}}};
}

Color Gradient::At(float f) const {
  if (Keys.empty()) return {};
  auto next = std::upper_bound(Keys.begin(), Keys.end(), f, [](float at, const auto& key) { return at < key.first; });
  if (next == Keys.begin()) return next->second;
  if (next == Keys.end()) return Keys.back().second;
  auto before = std::prev(next);
  return Lerp(before->second, next->second, (f - before->first) / (next->first - before->first));
}

bool ReadData(const Any& data, Curve& target) {
  target.Keys.clear();
  for (size_t i = 0; i < data.Count(); ++i) {
    Any key = data[i];
    if (key.Count() < 2) return false;
    target.Keys.push_back(
        {FromAny<float>(key[0]), FromAny<float>(key[1]), FromAny<float>(key[2]), FromAny<float>(key[3])});
  }
  std::ranges::sort(target.Keys, {}, &CurveKey::Time);
  return data.IsNone() || data.Is<ValueList>();
}

bool ReadData(const Any& data, Gradient& target) {
  target.Keys.clear();
  for (size_t i = 0; i < data.Count(); ++i) {
    if (data[i].Count() != 2) return false;
    target.Keys.emplace_back(FromAny<float>(data[i][0]), FromAny<Color>(data[i][1]));
  }
  std::ranges::sort(target.Keys, {}, &std::pair<float, Color>::first);
  return data.IsNone() || data.Is<ValueList>();
}

Any WriteData(const Curve& value) {
  ValueList keys;
  for (const CurveKey& key : value.Keys) keys.push_back(ValueList{key.Time, key.Value, key.In, key.Out});
  return keys;
}

Any WriteData(const Gradient& value) {
  ValueList keys;
  for (const auto& [place, color] : value.Keys) keys.push_back(ValueList{place, color});
  return keys;
}

}  // namespace Engine
