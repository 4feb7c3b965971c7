#include "sdk/core/CoreApi.h"

#include "engine/core/Time.h"
#include "engine/device/Bridge.h"
#include "engine/net/WebRequest.h"
#include "sdk/core/Providers.h"

namespace Kestrix {

template <class T>
static T& Get() {
  return KestrixServiceFactory::GetService<T>();
}

// ---- The player and the device

std::string CoreApi::UserId() const { return Get<UserIdProvider>().UserId.Get(); }
bool CoreApi::UserEmailExists() const { return Get<UserDataProvider>().ExistsUserEmail(); }
std::string CoreApi::GooglePlayAdId() const { return Get<AdvertisingIdProvider>().AdvertisingId.Get(); }
bool CoreApi::GooglePlayAdTrackingEnabled() const { return Get<AdvertisingIdProvider>().AdTrackingEnabled(); }

void CoreApi::SetUserData(const std::string& userName, const std::string& email, const std::string& firstName,
                          const std::string& lastName) {
  Get<UserDataProvider>().Data.Set({userName, email, firstName, lastName});
}
void CoreApi::SetProfileUserId(const std::string& userId) { Get<UserIdProvider>().UserId.Set(userId); }
void CoreApi::SetGameLocale(const std::string& gameLocale) { Get<GameLocaleProvider>().GameLocaleChanged(gameLocale); }
void CoreApi::RequestAppReview(bool useFakeAppReview) {
  Engine::JavaObject::New("com.kestrix.engine.RateApp").Call<void>("rateApplication", useFakeAppReview);
}

void CoreApi::CheckIsAndroidEmulator(Engine::Callback<void(bool)> callback) {
  Get<AndroidEmulatorDetector>().CheckAndroidEmulator(std::move(callback));
}
void CoreApi::RemoveCheckAndroidEmulatorCallback(const Engine::Callback<void(bool)>& callback) {
  Get<AndroidEmulatorDetector>().RemoveEmulatorCheckCallback(callback);
}

void CoreApi::RequestPermission(DangerousAndroidPermission permission, PermissionCallback permitted,
                                PermissionCallback notPermittedShowRationale, PermissionCallback notPermitted) {
  if (CheckPermission(permission)) return permitted(Engine::EnumName(permission));
  Get<AndroidManifestPermission>().RequestPermission(permission, {permitted, notPermittedShowRationale, notPermitted});
}

// ---- Links into the game

void CoreApi::NotifyDeeplink(const std::string& link) {
  if (!Engine::Address::Parse(link)) return;
  if (_readyForDeepLinks) {
    _onDeepLink.Raise(link);
  } else {
    _pendingDeepLinkRequests.push_back(link);
  }
}

void CoreApi::SetReadyForDeepLinks() {
  _readyForDeepLinks = true;
  for (const std::string& link : std::exchange(_pendingDeepLinkRequests, {})) {
    Engine::FrameClock::Guard("A deep link couldn't be opened", [&] { _onDeepLink.Raise(link); });
  }
}

}  // namespace Kestrix
