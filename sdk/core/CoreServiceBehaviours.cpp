#include "sdk/core/CoreServiceBehaviours.h"

#include "engine/device/Bridge.h"
#include "sdk/core/CoreApi.h"
#include "sdk/core/Providers.h"

namespace Kestrix {

template <class T>
static T& Get() {
  return KestrixServiceFactory::GetService<T>();
}

void CoreServiceBehaviour::Start() {
  static constexpr void (*steps[])() = {
      [] { Get<AdvertisingIdProvider>().RequestAdvertisingId(); }, [] { Get<VendorIdProvider>().RequestAppSetId(); },
      [] { Get<AttributedInstallProvider>().OnAttributedInstall.Raise(); },
      [] { Engine::JavaObject::Class("com.kestrix.engine.EngineSupport").Call<void>("setKestrixPlatformReady"); }};
  for (auto* step : steps) Engine::FrameClock::Guard("The SDK couldn't connect to the device", step);
  Engine::Routines::Start(SetUpDeferred());
  _coreApi.OnKestrixSDKInitComplete().Raise();
}

Engine::Routine CoreServiceBehaviour::SetUpDeferred() {
  co_await Engine::NextFrame();
  Engine::FrameClock::Guard("The SDK couldn't connect to the device", [] {
    Engine::JavaObject::Class("com.kestrix.engine.KestrixEngineActivity").Call<void>("setEngineReady");
  });
  _coreApi.OnSetupDeferred().Raise();
}

void CoreServiceBehaviour::OnApplicationFocus(bool hasFocus) { _coreApi.OnApplicationFocusChanged().Raise(hasFocus); }
void CoreServiceBehaviour::OnApplicationPause(bool isPaused) {
  // The player may have changed the device's settings.
  if (!isPaused) Get<AdvertisingIdProvider>().RequestAdvertisingId();
}

// ---- Network

void NetworkReachabilityServiceBehaviour::Start() { Engine::Routines::Start(Watch()); }

Engine::Routine NetworkReachabilityServiceBehaviour::Watch() {
  const Engine::Wait refreshTime = Engine::Seconds(10);
  for (bool isFirst = true;; isFirst = false) {
    Engine::FrameClock::Guard("A listener for network changes failed", [isFirst] {
      auto& reachability = Get<NetworkReachabilityProvider>().Reachability;
      auto now = Engine::Device().Reachability;
      if (isFirst || now != reachability.Get()) reachability.Set(now);
      Get<TelephonyStatusProvider>().TelephonyStatusChanged(NativeInfo::GetNetworkType());
    });
    co_await refreshTime;
  }
}

}  // namespace Kestrix
