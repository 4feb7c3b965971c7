#pragma once

#include "engine/core/Any.h"

namespace Kestrix::Notification {

// Tells the publisher whom it can reach, and which of its messages have arrived.
class NotificationAnalytics : public Engine::Object {
 public:
  NotificationAnalytics();
  void TrackPushMessage(const Engine::ValueMap& payload, bool isClicked) const;

 private:
  void HandlePushToken(const std::string& pushToken);
  void HandleUserId(const std::string& userId);

  // Of this run. The token is reported once a user is known, and again for each other user.
  bool _isPushTokenSet = false, _isUserIdSet = false;
  std::string _userId;
};

}  // namespace Kestrix::Notification
