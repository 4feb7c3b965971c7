#pragma once

#include "engine/core/Routine.h"
#include "sdk/analytics/AnalyticsEventInternalApi.h"
#include "sdk/core/ServiceBehaviours.h"

namespace Kestrix::Analytics {

// Reports every few seconds that the game is being played, once the remote configuration is available.
class HearBeatServiceBehaviour : public AbstractServiceBehaviour {
 public:
  HearBeatServiceBehaviour(AnalyticsEventInternalApi& events, const AnalyticsRemoteConfig& config);
  int32_t Priority() const override { return 20002; }
  void OnApplicationPause(bool isPaused) override;
  void StartHeartbeat();
  void StopHeartbeat() { Engine::Routines::Stop(_heartbeat); }

 private:
  Engine::Routine Beat();
  void Backfill();

  AnalyticsEventInternalApi& _events;
  const AnalyticsRemoteConfig& _config;
  Engine::RoutineHandle _heartbeat;
  Engine::DateTime _pauseTime;
};

}  // namespace Kestrix::Analytics
