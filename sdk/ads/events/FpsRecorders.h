#pragma once

#include <cstdint>
#include <limits>
#include <vector>

namespace Kestrix::Ads {

// Is told how long each frame took, in seconds, and works out one kind of figure.
struct IFpsRecorder {
  virtual ~IFpsRecorder() = default;
  virtual void OnFrame(float deltaTime) = 0;
};

// The slowest frame, the quickest one and the average. Without a frame these are no numbers.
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

// The average of the last frames; too high until there were so many.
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

// Mean and variance of values that are not kept.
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

// How far the frame rate itself scatters.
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
