#pragma once

#include <optional>

#include "engine/core/Any.h"
#include "engine/core/Callback.h"

namespace Kestrix::Notification {

// A notification that the device shows later, even if the game isn't running.
struct BrisomiLocalNotification {
  std::string Title, Message;
  int32_t SecondsUntilShown = 0;
  std::optional<int32_t> BadgeNumber;
  std::string ChannelId;
  std::vector<std::string> ExtraDataKeys, ExtraDataValues;  // must have the same length, otherwise ArgumentError
};

struct INotificationApi {
  using Payload = Engine::ValueMap;

  virtual ~INotificationApi() = default;
  virtual bool IsPushNotificationEnabled() const = 0;
  virtual void GetPushNotificationsEnabledAsync(Engine::Callback<void(bool)> callback) = 0;
  virtual Engine::Event<bool>& OnPushNotificationStatusChanged() = 0;  // true if the player allows notifications
  virtual void TryToApproveNotifications(bool nonIntrusive) = 0;

  virtual void ScheduleLocalNotification(const BrisomiLocalNotification& notification) = 0;
  virtual void ClearLocalNotifications() = 0;

  virtual std::string GetPushToken() const = 0;
  virtual Engine::Event<const std::string&>& OnPushTokenReceived() = 0;
  virtual Engine::Event<const std::string&>& OnPushTokenRetrieveError() = 0;

  // Notifications that arrive before the game is ready are kept for it.
  virtual Engine::Event<bool, const Payload&>& OnNotificationReceived() = 0;  // whether it came from a server
  virtual Engine::Event<bool, const Payload&>& OnNotificationOpen() = 0;
  virtual void SetReadyForNotificationCallbacks() = 0;
};

struct NotificationPackage {
  static inline Engine::Ref<INotificationApi> NotificationApi;  // none until the package has started
  static void Init();
};

}  // namespace Kestrix::Notification
