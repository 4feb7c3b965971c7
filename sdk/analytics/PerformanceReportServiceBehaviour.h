#pragma once

#include "sdk/analytics/AnalyticsEventInternalApi.h"
#include "sdk/core/ServiceBehaviours.h"

namespace Kestrix::Analytics {

// How long the first installation and the phases of a start take, without the time in which the game was paused.
class PerformanceReportServiceBehaviour : public AbstractServiceBehaviour, public IAnalyticsPerformanceApi {
 public:
  explicit PerformanceReportServiceBehaviour(AnalyticsEventInternalApi& events) : _events(events) {}
  int32_t Priority() const override { return 20003; }
  void OnApplicationPause(bool isPaused) override;

  void StartupComplete() override;                   // tells the time since the program began, with all pauses
  void StartInstallTimer(bool forceReset) override;  // once for each installation, unless forced
  void StopInstallTimer() override;
  void StartStartupTimer() override;
  void StopStartupTimer() override;
  void TrackStartupEvent(const std::string& label) override;  // a phase has ended

 private:
  using Stopwatch = std::optional<double>;  // when it was started; none: it stands still

  AnalyticsEventInternalApi& _events;
  IBrisomiPlayerPrefs& _prefs = KestrixServiceFactory::GetService<IBrisomiPlayerPrefs>();
  Stopwatch _phaseTime, _totalTime, _installTime;
  double _pauseStartTime = 0;
  bool _isInstall = false;  // this is the run in which the game was installed
};

}  // namespace Kestrix::Analytics
