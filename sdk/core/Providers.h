#pragma once

#include "engine/core/Routine.h"
#include "engine/device/Device.h"
#include "sdk/core/KestrixServiceFactory.h"
#include "sdk/core/NativeInfo.h"
#include "sdk/core/ObservableValue.h"

// Values that modules add to events, requests and rules: GetService<UserIdProvider>().UserId.Get(). Each provider is
// created on first use. Code that receives a new value sets it here.
namespace Kestrix {

struct UserIdProvider : Engine::Object {
  explicit UserIdProvider(IBrisomiPlayerPrefs& prefs = KestrixServiceFactory::GetService<ProtectedPlayerPrefs>())
      : UserId(prefs, "KestrixProfile.UserId") {}
  ObservableValue<std::string> UserId;  // "" if no one is signed in
};

// The token that identifies this device to the event collector.
struct DeviceTokenProvider : Engine::Object {
  explicit DeviceTokenProvider(IBrisomiPlayerPrefs& prefs = KestrixServiceFactory::GetService<ProtectedPlayerPrefs>())
      : DeviceToken(prefs, "Kestrix.Analytics.DeviceToken") {}
  void DeviceTokenChanged(const std::string& token) {  // an empty one doesn't replace a known one
    if (!token.empty()) DeviceToken.Set(token);
  }
  ObservableValue<std::string> DeviceToken;
};

struct UserData {
  std::string Username, Email, FirstName, LastName;
};
struct UserDataProvider : Engine::Object {
  bool ExistsUserEmail() const { return !Data.Get().Email.empty(); }
  ObservableValue<UserData> Data;
};

struct GameLocaleProvider : Engine::Object {
  void GameLocaleChanged(const std::string& locale);  // "en_US"; other formats are ignored
  ObservableValue<std::string> GameLocale;
};

// The device's advertising id, which is determined asynchronously.
class AdvertisingIdProvider : public Engine::Object {
 public:
  AdvertisingIdProvider();
  void RequestAdvertisingId();
  bool AdTrackingEnabled() const { return _isTrackingEnabled.Get(); }
  ObservableValue<std::string> AdvertisingId;
  Engine::Event<const std::string&> OnAdvertisingIdFailure;

 private:
  void OnAdvertisingIdInfoResult(const std::string& id, bool isTrackingEnabled, const std::string& error);

  Shared<bool> _isTrackingEnabled;
  IDFAPermissionStatus _permission = IDFAPermissionStatus::NotDetermined;
  DESCRIBED(AdvertisingIdProvider)
};

// An id shared by all apps of the publisher on this device.
struct VendorIdProvider : Engine::Object {
  void RequestAppSetId() { Engine::Routines::Start(FetchAppSetId()); }
  ObservableValue<std::string> AppSetId;

 private:
  Engine::Routine FetchAppSetId();
};

struct AttributedInstallProvider : Engine::Object {
  Engine::Event<> OnAttributedInstall;
};

struct NetworkReachabilityProvider : Engine::Object {
  bool IsNetworkReachable() const { return Reachability.Get() != Engine::Reachability::None; }
  static std::string GetNetworkState(Engine::Reachability reachability);  // "none", "cell", "wifi"
  ObservableValue<Engine::Reachability> Reachability{Engine::Device().Reachability};
};

struct TelephonyStatusProvider : Engine::Object {
  void TelephonyStatusChanged(const std::string& status);  // ignores an unchanged or unknown ("") status
  ObservableValue<std::string> TelephonyStatus;            // the type of network, as named by the device
};

}  // namespace Kestrix
