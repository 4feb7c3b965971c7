#include "sdk/notification/NotificationNativeBridge.h"

#include "sdk/notification/NotificationService.h"
#include "sdk/notification/PushProviders.h"

namespace Kestrix::Notification {

DESCRIBE(NotificationNativeBridge, Engine::Component, HandleNativePushToken, HandleNativePushTokenError,
         HandleNativeNotificationStatus, HandleNativeLocalNotificationReceived, HandleNativeRemoteNotificationReceived,
         HandleNativeLocalNotificationOpen, HandleNativeRemoteNotificationOpen);

NotificationNativeBridge& NotificationNativeBridge::Instance() {
  if (_instance) return *_instance;
  return Engine::SceneObject::Create("NotificationNativeBridge").Add<NotificationNativeBridge>();
}

void NotificationNativeBridge::HandleCreation() {
  if (_instance) return Engine::Destroy(this);
  _instance = this;
  Engine::KeepAcrossScenes(Owner());
}

template <class T>
static T& Get() {
  return KestrixServiceFactory::GetService<T>();
}

void NotificationNativeBridge::HandleNativePushToken(const std::string& pushToken) {
  Get<PushTokenProvider>().ReportPushToken(pushToken);
}
void NotificationNativeBridge::HandleNativePushTokenError(const std::string& error) {
  Get<PushTokenProvider>().OnPushTokenError.Raise(error);
}
void NotificationNativeBridge::HandleNativeNotificationStatus(const std::string& status) {
  using Status = PushNotificationStatus;
  Get<PushNotificationStatusProvider>().ReportPushTokenStatus(status == "1"   ? Status::Approved
                                                              : status == "0" ? Status::Denied
                                                                              : Status::Unknown);
}
void NotificationNativeBridge::HandleNativeLocalNotificationReceived(const std::string& json) {
  Get<NotificationService>().NotificationReceived(false, json);
}
void NotificationNativeBridge::HandleNativeRemoteNotificationReceived(const std::string& json) {
  Get<NotificationService>().NotificationReceived(true, json);
}
void NotificationNativeBridge::HandleNativeLocalNotificationOpen(const std::string& json) {
  Get<NotificationService>().NotificationOpened(false, json);
}
void NotificationNativeBridge::HandleNativeRemoteNotificationOpen(const std::string& json) {
  Get<NotificationService>().NotificationOpened(true, json);
}

}  // namespace Kestrix::Notification
