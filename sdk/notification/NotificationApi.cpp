#include "sdk/notification/NotificationApi.h"

#include "engine/device/Bridge.h"
#include "sdk/core/NativeInfo.h"

namespace Kestrix::Notification {

static Engine::JavaObject Proxy() {
  return Engine::JavaObject::Class("com.kestrix.notification.engine.NotificationEngineProxy");
}

NotificationApi::NotificationApi() {
  _status.Status.Changed().Add(Engine::Bind(this, [this](PushNotificationStatus status) {
    _onStatusChanged.Raise(status == PushNotificationStatus::Approved);
  }));
}

bool NotificationApi::IsPushNotificationEnabled() const { return NativeInfo::GetPushNotificationsEnabled(); }
void NotificationApi::GetPushNotificationsEnabledAsync(Engine::Callback<void(bool)> callback) {
  NativeInfo::GetPushNotificationsEnabledAsync(std::move(callback));
}
void NotificationApi::UpdatePushNotificationStatus() {
  _status.ReportPushTokenStatus(IsPushNotificationEnabled() ? PushNotificationStatus::Approved
                                                            : PushNotificationStatus::Denied);
}
void NotificationApi::TryToApproveNotifications(bool) { Proxy().Call<void>("tryToApproveNotifications"); }

void NotificationApi::ScheduleLocalNotification(const BrisomiLocalNotification& notification) {
  if (notification.ExtraDataKeys.size() != notification.ExtraDataValues.size()) {
    throw Engine::ArgumentError("Extra data keys and values must have the same length.");
  }
  auto given = [](const auto& value) { return value.empty() ? Engine::Any() : Engine::Any(value); };
  Proxy().Call<void>("scheduleLocalNotification", given(notification.Title), given(notification.Message),
                     notification.SecondsUntilShown, given(notification.ChannelId), given(notification.ExtraDataKeys),
                     given(notification.ExtraDataValues));
}
void NotificationApi::ClearLocalNotifications() { Proxy().Call<void>("clearLocalNotifications"); }

}  // namespace Kestrix::Notification
