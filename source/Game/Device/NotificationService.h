#pragma once

#include <string>

namespace Quib {

struct NotificationService {
  // Tells the server whether the player wants push notifications. Nobody waits for the answer.
  static void SetPushNotificationInfo(bool enable, const std::string& token = "");
};

}  // namespace Quib
