#pragma once

#include "engine/device/Device.h"
#include "source/Game/Scenes/QuibStateManager.h"

namespace Quib {

class NotificationManager;
enum class ELocalNotificationCategory : int32_t;

// The settings of this device.
class MobileFacade : public Engine::Object {
 public:
  MobileFacade();

  static std::string GetClientVersion();  // "1.2.345": with the build's number
  static std::string GetClientVersionForBackend() { return Engine::Device().Version; }

  static bool EnableHighPerformance();  // 60 frames a second
  static void SetEnableHighPerformance(bool isEnabled);
  bool EnableMusic() const;  // default: the single sound switch of earlier versions
  void SetEnableMusic(bool isEnabled);
  bool EnableSfx() const;
  void SetEnableSfx(bool isEnabled);
  bool GetLegacySoundConfiguration() const;

  // ---- Notifications. None is scheduled during the first tutorial.
  bool EnableNotification() const;
  void SetEnableNotifications(bool isEnabled);  // if off, cancels pending notifications
  void EnableNotificationForTheFirstTime();
  void SetupDefaultNotifications();
  void ScheduleNotification(ELocalNotificationCategory category, int32_t seconds, const std::string& message = "");
  void CancelNotification(ELocalNotificationCategory category);
  void CancelNotifications();
  void UpdatePushNotificationInfo();  // asks the player's permission, and tells the server the player's choice

 private:
  void HandleGameState(GameState oldState, GameState newState);

  Engine::Ref<NotificationManager> _notificationManager;
};

}  // namespace Quib
