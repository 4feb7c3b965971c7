#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Time.h"

namespace Kestrix::Analytics {

struct HalvorResult {
  std::string Url;
  bool IsDefaultUrl = false;  // not one of the build's alternatives
};
struct HalvorError {
  std::string Url, Error;
};
struct HalvorDiagnosticsResult {
  bool IsSuccess = false;
  std::string Domain, Message;
};

// Reports the result of the calls to the collector for each endpoint; the "finished" events report whether any endpoint
// accepted the call. Main thread only.
struct AnalyticsDiagnosticsApi : Engine::Object {
  Engine::Event<const HalvorResult&> OnRegisterEndpointSuccess, OnEventsEndpointSuccess;
  Engine::Event<const HalvorError&> OnRegisterEndpointError, OnEventsEndpointError;
  Engine::Event<bool> OnRegisterFinished, OnEventsFinished;

  // Logs an exception in a listener, so that the call to the collector continues.
  template <class Event, class Report>
  static void Notify(const Event& event, const Report& report) {
    Engine::FrameClock::Guard("A listener of the analytics diagnostics failed", [&] { event.Raise(report); });
  }

  // Checks whether the host names of all endpoints can be resolved, since some networks block them. Calls back with one
  // result per endpoint, those for registration first.
  void PerformHalvorDiagnostics(Engine::Callback<void(const std::vector<HalvorDiagnosticsResult>&)> onCompleted);
};

}  // namespace Kestrix::Analytics
