#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Type.h"
#include "sdk/core/Consent.h"

namespace Kestrix {

// Named like the Android permissions.
ENUM(DangerousAndroidPermission, ACCESS_FINE_LOCATION, ADD_VOICEMAIL, BODY_SENSORS, CALL_PHONE, CAMERA, GET_ACCOUNTS,
     PROCESS_OUTGOING_CALLS, READ_CALENDAR, READ_CALL_LOG, READ_CONTACTS, READ_EXTERNAL_STORAGE, READ_SMS, RECEIVE_MMS,
     RECEIVE_SMS, RECEIVE_WAP_PUSH, RECORD_AUDIO, SEND_SMS, USE_SIP, WRITE_CALENDAR, WRITE_CALL_LOG, WRITE_CONTACTS,
     WRITE_EXTERNAL_STORAGE);

// Information about the player and the device. Unknown texts are empty.
struct ICoreApi {
  using PermissionCallback = Engine::Callback<void(const std::string& permission)>;

  virtual ~ICoreApi() = default;
  virtual std::string UserId() const = 0;
  virtual bool UserEmailExists() const = 0;
  virtual std::string GooglePlayAdId() const = 0;
  virtual bool GooglePlayAdTrackingEnabled() const = 0;

  virtual Engine::Event<>& OnKestrixSDKInitComplete() = 0;
  virtual Engine::Event<const std::string&>& OnDeepLinkRequested() = 0;  // the unmodified address
  virtual Engine::Event<int32_t>& OnMemoryWarning() = 0;                 // with Android's level
  virtual Engine::Event<bool>& OnApplicationFocusChanged() = 0;
  virtual Engine::Event<>& OnSetupDeferred() = 0;  // a frame after the start of the SDK

  virtual void SetUserData(const std::string& userName, const std::string& email, const std::string& firstName,
                           const std::string& lastName) = 0;
  virtual void SetProfileUserId(const std::string& userId) = 0;
  virtual void RemoveProfileUserId() = 0;
  virtual void RequestAppReview(bool useFakeAppReview) = 0;
  virtual void SetGameLocale(const std::string& gameLocale) = 0;  // "en_US"
  virtual void ShowAppInfo() = 0;
  virtual void SetReadyForDeepLinks() = 0;  // delivers the links received so far

  virtual void RequestPermission(DangerousAndroidPermission permission, PermissionCallback permitted,
                                 PermissionCallback notPermittedShowRationale, PermissionCallback notPermitted) = 0;
  virtual bool CheckPermission(DangerousAndroidPermission permission) const = 0;
  virtual void CheckIsAndroidEmulator(Engine::Callback<void(bool)> callback) = 0;
  virtual void RemoveCheckAndroidEmulatorCallback(const Engine::Callback<void(bool)>& callback) = 0;
};

struct IDeepLinkBroadcaster {
  virtual ~IDeepLinkBroadcaster() = default;
  // Passes the link to the game once the game is ready; drops an invalid link.
  virtual void NotifyDeeplink(const std::string& link) = 0;
};

struct IPlatformDataApi;

struct CorePackage {
  // None until the package has started.
  static inline Engine::Ref<ICoreApi> CoreApi;
  static inline Engine::Ref<IDeepLinkBroadcaster> DeepLinkBroadcaster;
  static inline Engine::Ref<IConsentApi> ConsentApi;
  static inline Engine::Ref<IDataSharingConsentApi> DataSharingConsentApi;
  static inline Engine::Ref<IPlatformDataApi> PlatformDataApi;
  static void Init();
  static void AfterInit();
};

}  // namespace Kestrix
