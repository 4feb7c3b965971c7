#pragma once

#include "sdk/analytics/AnalyticsEventInternalApi.h"
#include "sdk/core/ServiceBehaviours.h"

namespace Kestrix::Analytics {

// Measures the duration of the first installation and of the phases of a start, without pauses of the game.
class PerformanceReportServiceBehaviour : public AbstractServiceBehaviour, public IAnalyticsPerformanceApi {
 public:
  explicit PerformanceReportServiceBehaviour(AnalyticsEventInternalApi& events) : _events(events) {}
  int32_t Priority() const override { return 20003; }
  void OnApplicationPause(bool isPaused) override;

  void StartupComplete() override;                   // reports the time since the program began, including pauses
  void StartInstallTimer(bool forceReset) override;  // once for each installation, unless forced
  void StopInstallTimer() override;
  void StartStartupTimer() override;
  void StopStartupTimer() override;
  void TrackStartupEvent(const std::string& label) override;  // reports the end of a phase

 private:
  using Stopwatch = std::optional<double>;  // the start time; empty while stopped

  AnalyticsEventInternalApi& _events;
  IBrisomiPlayerPrefs& _prefs = KestrixServiceFactory::GetService<IBrisomiPlayerPrefs>();
  Stopwatch _phaseTime, _totalTime, _installTime;
  double _pauseStartTime = 0;
  bool _isInstall = false;  // this is the run in which the game was installed
};

}  // namespace Kestrix::Analytics
