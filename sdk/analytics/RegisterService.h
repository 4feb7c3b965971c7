#pragma once

#include "engine/device/Device.h"
#include "sdk/analytics/HalvorCollectorRestApiClient.h"

namespace Kestrix::Analytics {

// Registers the device with the collector, which returns the device's token. This happens at the start and, until there
// is a token, whenever the network is available again. Main thread only.
class RegisterService : public Engine::Object {
 public:
  RegisterService(HalvorCollectorRestApiClient& client, AnalyticsDiagnosticsApi& diagnostics);
  void Start();
  void Stop() { Engine::Routines::Stop(_registration); }
  bool HasFailed() const { return _hasFailed; }           // true if the last attempt has failed; a retry may be running
  void ForceDeviceToken(const std::string& deviceToken);  // acts as if the collector had returned this token

 private:
  void HandleReachability(const Engine::Reachability& reachability);
  Engine::Routine Register();
  void HandleFinished(bool hasSucceeded, const std::string& deviceToken);

  HalvorCollectorRestApiClient& _client;
  AnalyticsDiagnosticsApi& _diagnostics;
  Engine::RoutineHandle _registration;
  bool _hasFailed = false;
};

}  // namespace Kestrix::Analytics
