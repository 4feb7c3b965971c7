#pragma once

#include "engine/core/Any.h"

namespace Kestrix::Notification {

// Reports to the publisher which devices can receive notifications, and which notifications have arrived.
class NotificationAnalytics : public Engine::Object {
 public:
  NotificationAnalytics();
  void TrackPushMessage(const Engine::ValueMap& payload, bool isClicked) const;

 private:
  void HandlePushToken(const std::string& pushToken);
  void HandleUserId(const std::string& userId);

  // For this run. The token is reported when a user is known, and again for each other user. If it arrives after the
  // user, the next sign-in reports it again, even for the same user.
  bool _isPushTokenSet = false, _isUserIdSet = false;
  std::string _userId;
};

}  // namespace Kestrix::Notification
