#include "source/Features/AllianceWars/Map/LinePointDistributor.h"

#include <algorithm>

#include "source/Common/Logging/QuibDebug.h"

namespace Quib {

using Engine::Vector3;

static float LengthOf(std::span<const Vector3> points) {
  float length = 0;
  for (size_t i = 1; i < points.size(); ++i) length += (points[i] - points[i - 1]).Length();
  return length;
}

void LinePointDistributor::Distribute(std::span<Vector3> positions, std::span<const Vector3> linePoints,
                                      float minDistanceBetweenFamilies, float maxDistanceBetweenNodes,
                                      int32_t familyIndex, int32_t totalFamilies) {
  if (totalFamilies <= 0) {
    QuibDebug::LogErrorFormat(
        "[LinePointDistributor::Distribute] 'totalFamilies' is {0} and should be > 0. Setting it to 1.", totalFamilies);
    totalFamilies = 1;
  }
  const float length = LengthOf(linePoints);
  const float share = length / float(totalFamilies);
  const float usable = share - std::min(share, minDistanceBetweenFamilies);
  const auto steps = float(positions.size()) - 1;
  const float step = steps > 0 ? std::min(usable / steps, maxDistanceBetweenNodes) : 0;
  const float start = std::max(float(familyIndex) * share + (share - step * steps) / 2, 0.0f);
  for (size_t i = 0; i < positions.size(); ++i) {
    positions[i] = GetPointOnLine(linePoints, start + step * float(i), length);
  }
}

Vector3 LinePointDistributor::GetPointOnLine(std::span<const Vector3> linePoints, float distance, float totalLength) {
  if (linePoints.empty()) return {};
  if (distance >= totalLength) return linePoints.back();
  for (size_t i = 1; i < linePoints.size(); ++i) {
    const Vector3 way = linePoints[i] - linePoints[i - 1];
    const float length = way.Length();
    if (distance <= length) return linePoints[i - 1] + way * (length > 0 ? distance / length : 0);
    distance -= length;
  }
  return linePoints.front();
}

}  // namespace Quib
