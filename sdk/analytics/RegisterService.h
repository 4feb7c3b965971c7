#pragma once

#include "engine/device/Device.h"
#include "sdk/analytics/HalvorCollectorRestApiClient.h"

namespace Kestrix::Analytics {

// Makes the device known to the collector, which answers with the device's token: at the start, and as long as there is
// no token whenever the network comes back. Main thread.
class RegisterService : public Engine::Object {
 public:
  RegisterService(HalvorCollectorRestApiClient& client, AnalyticsDiagnosticsApi& diagnostics);
  void Start();
  void Stop() { Engine::Routines::Stop(_registration); }
  bool HasFailed() const { return _hasFailed; }           // at least once since its start; it may be trying again
  void ForceDeviceToken(const std::string& deviceToken);  // as if the collector had told it

 private:
  void HandleReachability(const Engine::Reachability& reachability);
  Engine::Routine Register();
  void HandleFinished(bool isDone, const std::string& deviceToken);

  HalvorCollectorRestApiClient& _client;
  AnalyticsDiagnosticsApi& _diagnostics;
  Engine::RoutineHandle _registration;
  bool _hasFailed = false;
};

}  // namespace Kestrix::Analytics
