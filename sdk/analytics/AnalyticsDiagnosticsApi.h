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

// How the calls to the collector go, endpoint by endpoint; "finished" tells whether one of them has taken the call.
// Main thread.
struct AnalyticsDiagnosticsApi : Engine::Object {
  Engine::Event<const HalvorResult&> OnRegisterEndpointSuccess, OnEventsEndpointSuccess;
  Engine::Event<const HalvorError&> OnRegisterEndpointError, OnEventsEndpointError;
  Engine::Event<bool> OnRegisterFinished, OnEventsFinished;

  // An error of a listener is logged: the call to the collector goes on.
  template <class Event, class Report>
  static void Tell(const Event& event, const Report& report) {
    Engine::FrameClock::Guard("A listener of the analytics diagnostics failed", [&] { event.Raise(report); });
  }

  // Whether the names of all endpoints lead somewhere: some players' networks send them nowhere. One result for each
  // endpoint, those for registering first.
  void PerformHalvorDiagnostics(Engine::Callback<void(const std::vector<HalvorDiagnosticsResult>&)> onCompleted);
};

}  // namespace Kestrix::Analytics
