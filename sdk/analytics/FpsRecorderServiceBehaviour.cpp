#include "sdk/analytics/FpsRecorderServiceBehaviour.h"

#include "engine/device/Device.h"
#include "engine/scene/Scene.h"
#include "sdk/core/NativeInfo.h"
#include "sdk/remoteconfig/RemoteConfigProcessors.h"

namespace Kestrix::Analytics {

FpsRecorderServiceBehaviour::FpsRecorderServiceBehaviour(AnalyticsEventInternalApi& events,
                                                         const AnalyticsRemoteConfig& config)
    : _events(events), _config(config), _context(KestrixServiceFactory::GetService<AnalyticsContext>()) {
  KestrixServiceFactory::GetService<RemoteConfig::RemoteConfigProvider>().OnRemoteConfigLoaded.Add(
      Engine::Bind<&FpsRecorderServiceBehaviour::HandleRemoteConfig>(this));
}

void FpsRecorderServiceBehaviour::HandleRemoteConfig() {
  if (_config.PerformanceFPSReportingEnabled) Init(_config.PerformanceFPSReportingInterval);
}
void FpsRecorderServiceBehaviour::Init(float samplingPeriod) {
  _periodLength = samplingPeriod;
  _isEnabled = true;
  _sample = {};
  _previousContext = _context.CurrentContext;
}

int32_t FpsRecorderServiceBehaviour::TargetFps() {
  const Engine::DeviceFacts& device = Engine::Device();
  if (device.VerticalSync > 0) return (device.Platform == Engine::Platform::Ios ? 60 : 30) / device.VerticalSync;
  if (device.TargetFrameRate > 0) return device.TargetFrameRate;
  return device.IsMobile || device.Platform == Engine::Platform::Web ? 30 : 60;
}

void FpsRecorderServiceBehaviour::Sample::Add(float frameTime) {
  ++Count;
  if (frameTime > 1.0f / float(TargetFps())) ++MissedFrames;
  float fps = 1 / frameTime;
  High = std::max(High, fps);
  Low = std::min(Low, fps);
  float before = Mean;
  Mean = before + (fps - before) / float(Count);
  SquaredDeviations += (fps - before) * (fps - Mean);
}

void FpsRecorderServiceBehaviour::Update() {
  constexpr double arrivalTime = 2;
  float frameTime = Engine::Time::UnscaledDelta();
  if (!_isEnabled || frameTime <= 0) return;
  double now = Engine::Time::Real();
  _sample.Add(frameTime);
  if (_sample.Count == 1) _sample.PeriodEnd = now + _periodLength;

  const std::string context = _context.CurrentContext;
  if (context != _previousContext) {
    RecordAndReset((_changedContextTime ? "->" : "") + _previousContext);
    _changedContextTime = now;
  } else if (_changedContextTime && now >= *_changedContextTime + arrivalTime) {
    RecordAndReset("->" + context);
    _changedContextTime.reset();
  } else if (now > _sample.PeriodEnd) {
    RecordAndReset(context);
  }
  _previousContext = context;
}

// A single frame isn't enough for a report; it counts for the next one.
void FpsRecorderServiceBehaviour::RecordAndReset(const std::string& label) {
  if (_sample.Count <= 1) return;
  const auto count = float(_sample.Count);
  _events.TrackFpsRecorder({.BatteryLevel = NativeInfo::GetBatteryLevel(),
                            .Average = _sample.Mean,
                            .High = _sample.High,
                            .Low = _sample.Low,
                            .Samples = count,
                            .StandardDeviation = std::sqrt(_sample.SquaredDeviations / (count - 1)),
                            .Scene = Engine::World::Active()->Name,
                            .Context = label,
                            .DropRate = float(_sample.MissedFrames) / count});
  _sample = {};
}

}  // namespace Kestrix::Analytics
