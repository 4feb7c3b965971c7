#pragma once

#include "engine/scene/Component.h"

namespace Kestrix::Notification {

// Receives the messages that the device sends to the object "NotificationNativeBridge", each with one text.
class NotificationNativeBridge : public Engine::Component {
 public:
  static NotificationNativeBridge& Instance();  // creates it if necessary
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
