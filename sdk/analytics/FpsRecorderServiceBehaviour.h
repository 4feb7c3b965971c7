#pragma once

#include <limits>

#include "sdk/analytics/AnalyticsEventInternalApi.h"
#include "sdk/core/ServiceBehaviours.h"

namespace Kestrix::Analytics {

// The player's current place in the game, for the frame rate reports. Main thread only.
struct AnalyticsContext : Engine::Object {
  std::string CurrentContext = "Startup";
};

// Reports the frame rate at regular intervals and whenever the player goes to another place, once the remote
// configuration is available. The first seconds in a new place are reported separately, as "->Place".
class FpsRecorderServiceBehaviour : public AbstractServiceBehaviour {
 public:
  FpsRecorderServiceBehaviour(AnalyticsEventInternalApi& events, const AnalyticsRemoteConfig& config);
  int32_t Priority() const override { return 20001; }
  void Update() override;
  void Init(float samplingPeriod);  // from now on, sends a report every `samplingPeriod` seconds
  static int32_t TargetFps();

 private:
  struct Sample {
    int32_t Count = 0, MissedFrames = 0;
    float High = 0, Low = std::numeric_limits<float>::max(), Mean = 0, SquaredDeviations = 0;
    double PeriodEnd = std::numeric_limits<double>::max();
    void Add(float frameTime);
  };
  void HandleRemoteConfig();
  void RecordAndReset(const std::string& label);

  AnalyticsEventInternalApi& _events;
  const AnalyticsRemoteConfig& _config;
  const AnalyticsContext& _context;
  bool _isEnabled = false;
  float _periodLength = 0;
  Sample _sample;
  std::string _previousContext;
  std::optional<double> _changedContextTime;  // set during the first seconds in a new place
};

}  // namespace Kestrix::Analytics
