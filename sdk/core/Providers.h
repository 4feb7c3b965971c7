#pragma once

#include "engine/device/Device.h"
#include "sdk/core/KestrixServiceFactory.h"
#include "sdk/core/Watched.h"

// What modules attach to events, requests and rules: GetService<UserIdProvider>().UserId.Get(). Each is made on the first
// request. Whoever learns a new value sets it.
namespace Kestrix {

struct UserIdProvider : Engine::Object {
  explicit UserIdProvider(IBrisomiPlayerPrefs& prefs = KestrixServiceFactory::GetService<IBrisomiPlayerPrefs>())
      : UserId(prefs, "KestrixProfile.UserId") {}
  Watched<std::string> UserId;  // "": nobody is signed in
};

// What the collector of events knows this device by.
struct DeviceTokenProvider : Engine::Object {
  explicit DeviceTokenProvider(IBrisomiPlayerPrefs& prefs = KestrixServiceFactory::GetService<ProtectedPlayerPrefs>())
      : DeviceToken(prefs, "Kestrix.Analytics.DeviceToken") {}
  void DeviceTokenChanged(const std::string& token) {  // never forgets one for an empty one
    if (!token.empty()) DeviceToken.Set(token);
  }
  Watched<std::string> DeviceToken;
};

struct UserData {
  std::string Username, Email, FirstName, LastName;
};
struct UserDataProvider : Engine::Object {
  bool ExistsUserEmail() const { return !Data.Get().Email.empty(); }
  Watched<UserData> Data;
};

struct GameLocaleProvider : Engine::Object {
  void GameLocaleChanged(const std::string& locale);  // "en_US"; of another form: ignored
  Watched<std::string> GameLocale;
};

struct AttributedInstallProvider : Engine::Object {
  Engine::Event<> OnAttributedInstall;
};

struct NetworkReachabilityProvider : Engine::Object {
  bool IsNetworkReachable() const { return Reachability.Get() != Engine::Reachability::None; }
  static std::string GetNetworkState(Engine::Reachability reachability);  // "none", "cell", "wifi"
  Watched<Engine::Reachability> Reachability{Engine::Device().Reachability};
};

}  // namespace Kestrix
