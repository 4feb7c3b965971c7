#pragma once

#include "sdk/core/KestrixServiceFactory.h"
#include "sdk/core/ObservableValue.h"

namespace Kestrix::Notification {

ENUM(PushNotificationStatus, Unknown, Denied, Approved);

// The token for push notifications to this device. In each run, the first token is reported even if it is already
// known.
class PushTokenProvider : public Engine::Object {
 public:
  void ReportPushToken(const std::string& token) {
    if (token.empty() || token == _reportedPushToken) return;
    _reportedPushToken = token;
    PushToken.Set(token);
  }
  ObservableValue<std::string> PushToken{KestrixServiceFactory::GetService<ProtectedPlayerPrefs>(),
                                         "Kestrix.Analytics.PushToken"};
  Engine::Event<const std::string&> OnPushTokenError;

 private:
  std::string _reportedPushToken;
};

// Whether the player allows notifications.
class PushNotificationStatusProvider : public Engine::Object {
 public:
  void ReportPushTokenStatus(PushNotificationStatus status) {
    if (std::exchange(_reported, status) != status) Status.Set(status);
  }
  ObservableValue<PushNotificationStatus> Status;

 private:
  std::optional<PushNotificationStatus> _reported;
};

}  // namespace Kestrix::Notification
