#pragma once

#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "engine/core/Type.h"

namespace Quib {

// A notification that the device shows by itself, later.
struct MorventNotificationConfig {
  int32_t Id = 0;
  int64_t DelayMillis = 0;
  std::string Title, Message, Ticker;
  bool EnableSound = false, EnableVibrate = false, EnableLights = false;
  std::string IconLarge, IconSmall;
  int32_t BackgroundColor = 0, ExecuteMode = 0;
  std::string DeepLink;

  Engine::OrderedMap<std::string, std::string> ToDictionary() const;
  RECORD(MorventNotificationConfig)
};

// The platform's word for who the player is.
struct MorventUserInfo {
  std::string PublicKeyUrl, Signature, Salt, PlayerId, BundleId, Timestamp;
};

// Listens to the device's responses. It is called on the main thread, whichever thread the plugin uses.
class BaseMorventNative : public Engine::Object {
 public:
  virtual void OnPermissionRequestComplete(bool) {}
  virtual void OnDeviceTokenRequestComplete(const std::string&) {}
  virtual void OnUserInfoRequestSuccess(const MorventUserInfo&) {}
  virtual void OnLocalNotificationReceived(const std::string&) {}
  virtual void OnRemoteNotificationReceived(const std::string&) {}
  virtual void OnNativeError(const std::string&) {}
};

// The studio's own Android plugin: permission and token for notifications, notifications of the device, its disk.
// A call that fails is logged and does nothing.
class MorventNative : public BaseMorventNative {
 public:
  static constexpr std::string_view Version = "1.4.0";

  static void AddListener(Engine::Ref<BaseMorventNative> listener);
  static void RemoveListener(const Engine::Ref<BaseMorventNative>& listener);

  static void RequestPermission();
  static void RequestDeviceToken();
  static void RequestUserInfo() {}  // does nothing, as Android has no such thing

  static void ScheduleNotification(const MorventNotificationConfig& config);  // replaces the one with the same id
  static void ScheduleNotification(int32_t id, int64_t delay, const std::string& title, const std::string& message,
                                   const std::string& deepLink);
  static void CancelNotification(int32_t id);
  static void CancelNotifications();
  static void DismissNotifications();  // the notifications that the device shows now

  static float TotalDiskSpaceInBytes();
  static float FreeDiskSpaceInBytes();
  static float UsedDiskSpaceInBytes();
  static bool HasFreeSpace() { return FreeDiskSpaceInBytes() > 0; }

  // Passes the plugin's responses to all listeners, the newest first.
  void OnPermissionRequestComplete(bool status) override;
  void OnDeviceTokenRequestComplete(const std::string& token) override;
  void OnUserInfoRequestSuccess(const MorventUserInfo& userInfo) override;
  void OnLocalNotificationReceived(const std::string& notification) override;
  void OnRemoteNotificationReceived(const std::string& notification) override;
  void OnNativeError(const std::string& error) override;
  DESCRIBED(MorventNative)
};

}  // namespace Quib
