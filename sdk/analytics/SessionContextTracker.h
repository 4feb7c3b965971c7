#pragma once

#include "sdk/analytics/AnalyticsEventInternalApi.h"

namespace Kestrix::Analytics {

// Reports once per run if the device is an emulator or has reached the collector by one of the build's alternative
// addresses. Main thread only.
class SessionContextTracker : public Engine::Object {
 public:
  SessionContextTracker(AnalyticsEventInternalApi& events, AnalyticsDiagnosticsApi& diagnostics);

 private:
  void HandleEmulator(bool isEmulator);
  void HandleRegisterSuccess(const HalvorResult& result);
  void HandleRegisterFinished(bool hasSucceeded);
  void TryTrigger();

  AnalyticsEventInternalApi& _events;
  AnalyticsDiagnosticsApi& _diagnostics;
  std::optional<bool> _isEmulator;
  std::string _registerUrlType;  // "" if not known yet
};

}  // namespace Kestrix::Analytics
