#include "sdk/analytics/PerformanceReportServiceBehaviour.h"

namespace Kestrix::Analytics {

static const std::string _installTimeKey = "KX.Performance.InstallTime";

static float Since(double start) { return float(Engine::Time::Real() - start); }

void PerformanceReportServiceBehaviour::OnApplicationPause(bool isPaused) {
  if (isPaused) {
    _pauseStartTime = Engine::Time::Real();
    return;
  }
  double paused = Engine::Time::Real() - _pauseStartTime;
  for (Stopwatch* stopwatch : {&_phaseTime, &_totalTime, &_installTime}) {
    if (*stopwatch) **stopwatch += paused;
  }
}

void PerformanceReportServiceBehaviour::StartupComplete() { _events.TrackStartupComplete(Since(0)); }

void PerformanceReportServiceBehaviour::StartInstallTimer(bool forceReset) {
  if (_installTime || (_prefs.HasKey(_installTimeKey) && !forceReset)) return;
  _installTime = Engine::Time::Real();
  _isInstall = true;
}
void PerformanceReportServiceBehaviour::StopInstallTimer() {
  if (!_installTime) return;
  _events.TrackInstallTime(Since(*_installTime));
  _prefs.SetInt(_installTimeKey, 1);
  _installTime.reset();
}

void PerformanceReportServiceBehaviour::StartStartupTimer() {
  if (_totalTime) return;
  _phaseTime = _totalTime = Engine::Time::Real();
  _events.TrackStartupTimingEvent("START", 0, 0, _isInstall);
}
void PerformanceReportServiceBehaviour::TrackStartupEvent(const std::string& label) {
  if (!_totalTime) return;
  _events.TrackStartupTimingEvent(label, Since(*_phaseTime), Since(*_totalTime), _isInstall);
  _phaseTime = Engine::Time::Real();
}
void PerformanceReportServiceBehaviour::StopStartupTimer() {
  TrackStartupEvent("END");
  _phaseTime.reset();
  _totalTime.reset();
}

}  // namespace Kestrix::Analytics
