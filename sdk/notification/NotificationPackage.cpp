#include "sdk/notification/NotificationPackage.h"

#include "engine/device/Bridge.h"
#include "sdk/core/CorePackage.h"
#include "sdk/core/Packages.h"
#include "sdk/notification/NotificationApi.h"
#include "sdk/notification/NotificationNativeBridge.h"

namespace Kestrix::Notification {

static const Packages::Entry<NotificationPackage> _entry(70, "com.kestrix.sdk.notification", "notification", "2.2.7");

void NotificationPackage::Init() {
  NotificationNativeBridge::Instance();
  auto& api = KestrixServiceFactory::Make<Kestrix::Notification::NotificationApi>();
  NotificationApi = api;
  ServiceBehaviourRegister::Add(KestrixServiceFactory::Make<NotificationServiceBehaviour>(api));
  CorePackage::CoreApi->OnDeepLinkRequested().Add(Engine::Bind(&api, [&api](const std::string& link) {
    if (link == "kestrixsdk://tryNotificationsApproval") api.TryToApproveNotifications(false);
  }));
  Engine::JavaObject::Class("com.kestrix.notification.NotificationFragment").Call<void>("start");
}

}  // namespace Kestrix::Notification
