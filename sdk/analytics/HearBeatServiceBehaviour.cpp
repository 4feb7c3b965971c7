#include "sdk/analytics/HearBeatServiceBehaviour.h"

#include "sdk/remoteconfig/RemoteConfigProcessors.h"

namespace Kestrix::Analytics {

HearBeatServiceBehaviour::HearBeatServiceBehaviour(AnalyticsEventInternalApi& events,
                                                   const AnalyticsRemoteConfig& config)
    : _events(events), _config(config), _pauseTime(Engine::Time::Utc()) {
  KestrixServiceFactory::GetService<RemoteConfig::RemoteConfigProvider>().OnRemoteConfigLoaded.Add(
      Engine::Bind<&HearBeatServiceBehaviour::StartHeartbeat>(this));
}

void HearBeatServiceBehaviour::StartHeartbeat() {
  if (_config.HeartbeatPulseEnabled && !_heartbeat.IsRunning()) _heartbeat = Engine::Routines::Start(Beat());
}

Engine::Routine HearBeatServiceBehaviour::Beat() {
  const Engine::Wait interval = Engine::Seconds(_config.HeartbeatPulseInterval);
  while (true) {
    _events.TrackHeartbeat();
    co_await interval;
  }
}

void HearBeatServiceBehaviour::OnApplicationPause(bool isPaused) {
  if (!_config.HeartbeatPulseEnabled) return;
  if (isPaused) {
    StopHeartbeat();
    _pauseTime = Engine::Time::Utc();
  } else {
    Backfill();
    StartHeartbeat();
  }
}

// A short pause counts as playing time: the missing heartbeats are added with the times that they would have had.
void HearBeatServiceBehaviour::Backfill() {
  double gap = (Engine::Time::Utc() - _pauseTime).Seconds();
  if (gap > _config.HeartbeatBackfillThreshold) return;
  float interval = _config.HeartbeatPulseInterval;
  auto count = int32_t(std::trunc(gap) / interval);
  for (int32_t i = 0; i < count; ++i) {
    _events.TrackHeartbeat("backfill_generic", _pauseTime + Engine::TimeSpan::Seconds(i * std::trunc(interval)));
  }
}

}  // namespace Kestrix::Analytics
