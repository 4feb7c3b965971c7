#pragma once

#include "sdk/notification/NotificationAnalytics.h"
#include "sdk/notification/NotificationPackage.h"

namespace Kestrix::Notification {

// Passes notifications to the game when it is ready for them.
class NotificationService : public Engine::Object {
 public:
  using Payload = INotificationApi::Payload;
  using Listeners = Engine::Event<bool, const Payload&>;  // true if it came from a server

  // The payload must be a JSON object; anything else is ignored.
  void NotificationReceived(bool isRemote, const std::string& payload);
  void NotificationOpened(bool isRemote, const std::string& payload);
  void SetReadyForNotificationCallbacks();  // notifications that then have no listener are dropped
  Listeners OnNotificationReceived, OnNotificationOpen;

 private:
  struct Notification {
    bool IsRemote;
    Payload Data;
  };
  bool Notify(const Listeners& listeners, const Notification& notification) const;

  bool _readyForNotificationCallbacks = false;
  std::optional<Notification> _pendingNotificationOpen;
  std::vector<Notification> _pendingNotificationsReceived;
  NotificationAnalytics _analytics;
};

}  // namespace Kestrix::Notification
