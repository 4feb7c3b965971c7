#pragma once

#include "engine/scene/Component.h"

namespace Kestrix::Notification {

// What the device sends to the object "NotificationNativeBridge", each message with one text.
class NotificationNativeBridge : public Engine::Component {
 public:
  static NotificationNativeBridge& Instance();  // made when there is none
  void HandleCreation() override;

 private:
  void HandleNativePushToken(const std::string& pushToken);
  void HandleNativePushTokenError(const std::string& error);
  void HandleNativeNotificationStatus(const std::string& status);  // "1": allowed, "0": not
  void HandleNativeLocalNotificationReceived(const std::string& json);
  void HandleNativeRemoteNotificationReceived(const std::string& json);
  void HandleNativeLocalNotificationOpen(const std::string& json);
  void HandleNativeRemoteNotificationOpen(const std::string& json);

  static inline Engine::Ref<NotificationNativeBridge> _instance;
  DESCRIBED(NotificationNativeBridge)
};

}  // namespace Kestrix::Notification
