#pragma once

#include "engine/core/Routine.h"
#include "engine/device/Device.h"
#include "sdk/core/KestrixServiceFactory.h"
#include "sdk/core/NativeInfo.h"
#include "sdk/core/Watched.h"

// What modules attach to events, requests and rules: GetService<UserIdProvider>().UserId.Get(). Each is made on the
// first request. Whoever learns a new value sets it.
namespace Kestrix {

struct UserIdProvider : Engine::Object {
  explicit UserIdProvider(IBrisomiPlayerPrefs& prefs = KestrixServiceFactory::GetService<ProtectedPlayerPrefs>())
      : UserId(prefs, "KestrixProfile.UserId") {}
  Watched<std::string> UserId;  // "": nobody is signed in
};

// What the collector of events knows this device by.
struct DeviceTokenProvider : Engine::Object {
  explicit DeviceTokenProvider(IBrisomiPlayerPrefs& prefs = KestrixServiceFactory::GetService<ProtectedPlayerPrefs>())
      : DeviceToken(prefs, "Kestrix.Analytics.DeviceToken") {}
  void DeviceTokenChanged(const std::string& token) {  // an empty one doesn't replace a known one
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

// What advertisers know the device by. The device answers in its own time.
class AdvertisingIdProvider : public Engine::Object {
 public:
  AdvertisingIdProvider();
  void RequestAdvertisingId();
  bool AdTrackingEnabled() const { return _isTrackingEnabled.Get(); }
  Watched<std::string> AdvertisingId;
  Engine::Event<const std::string&> OnAdvertisingIdFailure;

 private:
  void OnAdvertisingIdInfoResult(const std::string& id, bool isTrackingEnabled, const std::string& error);

  Shared<bool> _isTrackingEnabled;
  IDFAPermissionStatus _permission = IDFAPermissionStatus::NotDetermined;
  DESCRIBED(AdvertisingIdProvider)
};

// What all apps of the publisher on this device have in common.
struct VendorIdProvider : Engine::Object {
  void RequestAppSetId() { Engine::Routines::Start(FetchAppSetId()); }
  Watched<std::string> AppSetId;

 private:
  Engine::Routine FetchAppSetId();
};

struct AttributedInstallProvider : Engine::Object {
  Engine::Event<> OnAttributedInstall;
};

struct NetworkReachabilityProvider : Engine::Object {
  bool IsNetworkReachable() const { return Reachability.Get() != Engine::Reachability::None; }
  static std::string GetNetworkState(Engine::Reachability reachability);  // "none", "cell", "wifi"
  Watched<Engine::Reachability> Reachability{Engine::Device().Reachability};
};

struct TelephonyStatusProvider : Engine::Object {
  void TelephonyStatusChanged(const std::string& status);  // tells of a new one only; "": not known
  Watched<std::string> TelephonyStatus;                    // the kind of network, by the device's own name
};

}  // namespace Kestrix
