#pragma once

#include "sdk/core/KestrixServiceFactory.h"
#include "sdk/core/Watched.h"

namespace Kestrix::Notification {

ENUM(PushNotificationStatus, Unknown, Denied, Approved);

// Where the publisher can reach this device. The first token of a run is always told, also one known from before.
class PushTokenProvider : public Engine::Object {
 public:
  void ReportPushToken(const std::string& token) {
    if (token.empty() || token == _reportedPushToken) return;
    _reportedPushToken = token;
    PushToken.Set(token);
  }
  Watched<std::string> PushToken{KestrixServiceFactory::GetService<ProtectedPlayerPrefs>(),
                                 "Kestrix.Analytics.PushToken"};
  Engine::Event<const std::string&> OnPushTokenError;

 private:
  std::string _reportedPushToken;
};

// Whether the player lets the game send notifications.
class PushNotificationStatusProvider : public Engine::Object {
 public:
  void ReportPushTokenStatus(PushNotificationStatus status) {
    if (std::exchange(_reported, status) != status) Status.Set(status);
  }
  Watched<PushNotificationStatus> Status;

 private:
  std::optional<PushNotificationStatus> _reported;
};

}  // namespace Kestrix::Notification
