#include "sdk/core/Providers.h"

#include "engine/device/Bridge.h"

namespace Kestrix {

static const std::string _deviceLayer = "com.kestrix.engine.EngineSupport";

DESCRIBE(AdvertisingIdProvider, Engine::Object, OnAdvertisingIdInfoResult);

void GameLocaleProvider::GameLocaleChanged(const std::string& locale) {
  auto isWord = [](char c) { return std::isalnum(uint8_t(c)) || c == '_'; };
  if (locale.size() == 5 && locale[2] == '_' && std::ranges::all_of(locale, isWord)) GameLocale.Set(locale);
}

// ---- Device ids

AdvertisingIdProvider::AdvertisingIdProvider() {
  Engine::Bridge::Listen(_deviceLayer + "$AdvertisingIdInfoCallback", this);
}

void AdvertisingIdProvider::RequestAdvertisingId() {
  Engine::JavaObject::Class(_deviceLayer).Call<void>("updateAdvertisingIdInfo", Engine::Any(*this));
}

// Called on a thread of the device. If the player only refuses tracking, the id doesn't change and its listeners aren't
// notified.
void AdvertisingIdProvider::OnAdvertisingIdInfoResult(const std::string& id, bool isTrackingEnabled,
                                                      const std::string& error) {
  Engine::RunOnMainThread(Engine::Bind(this, [=, this] {
    if (!error.empty()) return OnAdvertisingIdFailure.Raise(error);
    _isTrackingEnabled.Set(isTrackingEnabled);
    auto permission = std::exchange(_permission, NativeInfo::IDFAStatus());
    if (id != AdvertisingId.Get() || permission != _permission) AdvertisingId.Set(id);
  }));
}

Engine::Routine VendorIdProvider::FetchAppSetId() {
  static const Engine::Wait pause = Engine::Seconds(1.5);
  std::string error;
  while (AppSetId.Get().empty() && error.empty()) {
    auto response = Engine::JavaObject::Class(_deviceLayer).Call("getAppSetResult");
    if (const auto* result = response.As<Engine::JavaObject>()) {
      auto id = result->Call<std::string>("getAppSetId");
      error = result->Call<std::string>("getAppSetError");
      if (!id.empty()) AppSetId.Set(id);
      if (id.empty() && error.empty()) co_await pause;
    }
    co_await pause;
  }
}

// ---- Network

std::string NetworkReachabilityProvider::GetNetworkState(Engine::Reachability reachability) {
  switch (reachability) {
    case Engine::Reachability::None:
      return "none";
    case Engine::Reachability::Carrier:
      return "cell";
    case Engine::Reachability::LocalNetwork:
      return "wifi";
  }
  return "undefined";
}

void TelephonyStatusProvider::TelephonyStatusChanged(const std::string& status) {
  if (!status.empty() && status != TelephonyStatus.Get()) TelephonyStatus.Set(status);
}

}  // namespace Kestrix
