#pragma once

#include <limits>

#include "sdk/analytics/AnalyticsEventInternalApi.h"
#include "sdk/core/ServiceBehaviours.h"

namespace Kestrix::Analytics {

// Where in the game the player is, for the reports on its speed. Main thread.
struct AnalyticsContext : Engine::Object {
  std::string CurrentContext = "Startup";
};

// Reports the frame rate, once in a while and whenever the player has gone elsewhere, from when on the remote
// configuration is there. The first two seconds of a new place are reported by themselves, as "->Place".
class FpsRecorderServiceBehaviour : public AbstractServiceBehaviour {
 public:
  FpsRecorderServiceBehaviour(AnalyticsEventInternalApi& events, const AnalyticsRemoteConfig& config);
  int32_t Priority() const override { return 20001; }
  void Update() override;
  void Init(float samplingPeriod);  // from now on a report for each so many seconds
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
  std::optional<double> _changedContextTime;  // none: the player has been here for a while
};

}  // namespace Kestrix::Analytics
