#include "sdk/analytics/RegisterService.h"

#include "sdk/core/Providers.h"

namespace Kestrix::Analytics {

static DeviceTokenProvider& Token() { return KestrixServiceFactory::GetService<DeviceTokenProvider>(); }

RegisterService::RegisterService(HalvorCollectorRestApiClient& client, AnalyticsDiagnosticsApi& diagnostics)
    : _client(client), _diagnostics(diagnostics) {
  KestrixServiceFactory::GetService<NetworkReachabilityProvider>().Reachability.Changed().Add(
      Engine::Bind<&RegisterService::HandleReachability>(this));
  _diagnostics.OnRegisterEndpointError.Add(Engine::Bind(this, [this](const HalvorError&) { _hasFailed = true; }));
}

void RegisterService::Start() {
  if (!_registration.IsRunning()) _registration = Engine::Routines::Start(Register());
}

void RegisterService::HandleReachability(const Engine::Reachability& reachability) {
  if (reachability == Engine::Reachability::None || !Token().DeviceToken.Get().empty()) return;
  Stop();
  Start();
}

// An exception in a listener is only logged, so that the registration continues.
void RegisterService::ForceDeviceToken(const std::string& deviceToken) {
  Engine::FrameClock::Guard("A listener of the device token failed", [&] { Token().DeviceTokenChanged(deviceToken); });
}

// The token of an earlier start is reported again, so that code waiting for it can continue.
Engine::Routine RegisterService::Register() {
  _hasFailed = false;
  ForceDeviceToken(Token().DeviceToken.Get());
  co_await _client.Register(Engine::Bind<&RegisterService::HandleFinished>(this));
}

void RegisterService::HandleFinished(bool hasSucceeded, const std::string& deviceToken) {
  _hasFailed = deviceToken.empty();
  ForceDeviceToken(deviceToken);
  AnalyticsDiagnosticsApi::Notify(_diagnostics.OnRegisterFinished, hasSucceeded);
}

}  // namespace Kestrix::Analytics
