#include "sdk/analytics/SessionContextTracker.h"

#include "sdk/core/CorePackage.h"

namespace Kestrix::Analytics {

SessionContextTracker::SessionContextTracker(AnalyticsEventInternalApi& events, AnalyticsDiagnosticsApi& diagnostics)
    : _events(events), _diagnostics(diagnostics) {
  _diagnostics.OnRegisterEndpointSuccess.Add(Engine::Bind<&SessionContextTracker::HandleRegisterSuccess>(this));
  _diagnostics.OnRegisterFinished.Add(Engine::Bind<&SessionContextTracker::HandleRegisterFinished>(this));
  if (auto core = CorePackage::CoreApi) {
    core->CheckIsAndroidEmulator(Engine::Bind<&SessionContextTracker::HandleEmulator>(this));
  }
}

void SessionContextTracker::HandleEmulator(bool isEmulator) {
  _isEmulator = isEmulator;
  TryTrigger();
}
void SessionContextTracker::HandleRegisterSuccess(const HalvorResult& result) {
  _registerUrlType = result.IsDefaultUrl ? "default" : "custom";
  TryTrigger();
}
void SessionContextTracker::HandleRegisterFinished(bool hasSucceeded) {
  if (hasSucceeded) return;
  _registerUrlType = "unknown";
  TryTrigger();
}

void SessionContextTracker::TryTrigger() {
  if (!_isEmulator || _registerUrlType.empty()) return;
  if (!*_isEmulator && _registerUrlType != "custom") return;
  _events.TrackSessionContext(*_isEmulator, "\"target_URL\":\"" + _registerUrlType + "\"");
  _diagnostics.OnRegisterEndpointSuccess.Remove(Engine::Bind<&SessionContextTracker::HandleRegisterSuccess>(this));
  _diagnostics.OnRegisterFinished.Remove(Engine::Bind<&SessionContextTracker::HandleRegisterFinished>(this));
  if (auto core = CorePackage::CoreApi) {
    core->RemoveCheckAndroidEmulatorCallback(Engine::Bind<&SessionContextTracker::HandleEmulator>(this));
  }
}

}  // namespace Kestrix::Analytics
