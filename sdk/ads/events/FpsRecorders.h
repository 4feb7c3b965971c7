#pragma once

#include <cstdint>
#include <limits>
#include <vector>

namespace Kestrix::Ads {

// Receives the duration of each frame in seconds and calculates a statistic.
struct IFpsRecorder {
  virtual ~IFpsRecorder() = default;
  virtual void OnFrame(float deltaTime) = 0;
};

// The average frame rate, and those of the slowest and the fastest frame; meaningless without a frame.
class IntervalFpsRecorder : public IFpsRecorder {
 public:
  void OnFrame(float deltaTime) override;
  float FpsMax() const { return 1 / _singleFrameMin; }
  float FpsMin() const { return 1 / _singleFrameMax; }
  float FpsAvg() const { return float(_frameCount) / _aggregateTime; }

 private:
  float _singleFrameMax = std::numeric_limits<float>::lowest(), _singleFrameMin = std::numeric_limits<float>::max();
  int32_t _frameCount = 0;
  float _aggregateTime = 0;
};

// The average of the last frames; too high until enough frames were recorded.
class MovingAverageFpsRecorder : public IFpsRecorder {
 public:
  explicit MovingAverageFpsRecorder(int32_t windowFrameCount) : _renderTimes(size_t(windowFrameCount)) {}  // at least 1
  void OnFrame(float deltaTime) override;
  float Fps() const { return float(_renderTimes.size()) / _movingSum; }

 private:
  std::vector<float> _renderTimes;
  float _movingSum = 0;
  size_t _index = 0;
};

// Calculates mean and variance without storing the values.
class WelfordAggregate {
 public:
  void Update(float value);
  int32_t Count() const { return _count; }
  float Mean() const { return _mean; }
  float Variance() const { return _count < 3 ? 0 : _m2 / float(_count - 1); }

 private:
  int32_t _count = 0;
  float _mean = 0, _m2 = 0;
};

// Calculates the mean and the variance of the frame rate.
class WelfordRecorder : public IFpsRecorder, public WelfordAggregate {
 public:
  void OnFrame(float deltaTime) override { Update(1 / deltaTime); }
};

template <class T, class U>
struct BinaryRecorder : IFpsRecorder {
  void OnFrame(float deltaTime) override {
    Left.OnFrame(deltaTime);
    Right.OnFrame(deltaTime);
  }
  T Left;
  U Right;
};

}  // namespace Kestrix::Ads
