#include "sdk/notification/NotificationService.h"

#include "engine/core/Json.h"
#include "engine/core/Time.h"

namespace Kestrix::Notification {

static std::optional<INotificationApi::Payload> Read(const std::string& json) {
  auto tree = Engine::Json::TryParse(json);
  const auto* payload = tree ? tree->As<Engine::ValueMap>() : nullptr;
  return payload ? std::optional(*payload) : std::nullopt;
}

static bool IsPushMessage(const INotificationApi::Payload& payload) {
  return payload.contains("notification_type") && payload.at("notification_type") == Engine::Any("remote");
}

// Returns false if the game isn't ready or there is no listener.
bool NotificationService::Notify(const Listeners& listeners, const Notification& notification) const {
  if (!_readyForNotificationCallbacks || listeners.Count() == 0) return false;
  Engine::FrameClock::Guard("A notification was not handled",
                            [&] { listeners.Raise(notification.IsRemote, notification.Data); });
  return true;
}

void NotificationService::NotificationReceived(bool isRemote, const std::string& payload) {
  auto data = Read(payload);
  if (!data) return;
  const Notification notification{isRemote, *data};
  if (!Notify(OnNotificationReceived, notification)) _pendingNotificationsReceived.push_back(notification);
  if (IsPushMessage(*data)) _analytics.TrackPushMessage(*data, false);
}

void NotificationService::NotificationOpened(bool isRemote, const std::string& payload) {
  auto data = Read(payload);
  if (!data) return;
  const Notification notification{isRemote, *data};
  if (!Notify(OnNotificationOpen, notification)) _pendingNotificationOpen = notification;
  if (isRemote && IsPushMessage(*data)) _analytics.TrackPushMessage(*data, true);
}

void NotificationService::SetReadyForNotificationCallbacks() {
  _readyForNotificationCallbacks = true;
  if (auto opened = std::exchange(_pendingNotificationOpen, {})) Notify(OnNotificationOpen, *opened);
  for (const Notification& received : std::exchange(_pendingNotificationsReceived, {})) {
    Notify(OnNotificationReceived, received);
  }
}

}  // namespace Kestrix::Notification
