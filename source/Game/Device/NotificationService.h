#pragma once

#include <string>

namespace Quib {

struct NotificationService {
  // Tells the server whether the player wants push notifications. Doesn't wait for the response.
  static void SetPushNotificationInfo(bool enable, const std::string& token = "");
};

}  // namespace Quib
