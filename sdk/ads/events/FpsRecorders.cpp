/*
 * Updates the frame statistics one value at a time, without going through earlier frames again.
 */
#include "sdk/ads/events/FpsRecorders.h"

#include <algorithm>

namespace Kestrix::Ads {

void IntervalFpsRecorder::OnFrame(float deltaTime) {
  ++_frameCount;
  _aggregateTime += deltaTime;
  _singleFrameMax = std::max(_singleFrameMax, deltaTime);
  _singleFrameMin = std::min(_singleFrameMin, deltaTime);
}

void MovingAverageFpsRecorder::OnFrame(float deltaTime) {
  _index = (_index + 1) % _renderTimes.size();
  // After the step, the index points to the oldest duration, or to an initial 0, which leaves the
  // sum as the new one enters.
  _movingSum += deltaTime - _renderTimes[_index];
  _renderTimes[_index] = deltaTime;
}

void WelfordAggregate::Update(float value) {
  ++_count;
  float delta = value - _mean;
  _mean += delta / float(_count);
  // Needs the difference from both the old and the new mean: the values 2 and 4 give 2 * (4 - 3) =
  // 2.
  _m2 += delta * (value - _mean);
}

}  // namespace Kestrix::Ads
