#include "source/Game/Device/LocalNotificationScheduler.h"

#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "sdk/notification/NotificationPackage.h"
#include "source/Game/Dialogs/DialogMessages.h"
#include "source/Game/Services/GlobalTimeFacade.h"

namespace Quib {

using Kestrix::Notification::NotificationPackage;

LocalNotificationScheduler::LocalNotificationScheduler(Engine::Ref<GlobalTimeFacade> globalTimeFacade)
    : _globalTimeFacade(std::move(globalTimeFacade)) {
  Morvent::EventProxy::OnApplicationPaused.AddListener(
      Engine::Bind<&LocalNotificationScheduler::ScheduleAllNotifications>(this));
  Morvent::EventProxy::OnApplicationResumed.AddListener(
      Engine::Bind<&LocalNotificationScheduler::ClearLocalNotifications>(this));
  Morvent::MessageRouter::AddListener<QuitApplicationMessage>(
      Engine::Bind<&LocalNotificationScheduler::HandleQuit>(this));
}

void LocalNotificationScheduler::ScheduleLocalNotification(LocalNotificationData data) {
  if (data.TimeStamp >= _globalTimeFacade->ServerTime()) _pending[data.Id] = std::move(data);
}
void LocalNotificationScheduler::CancelNotification(int32_t id) { _pending.erase(id); }
void LocalNotificationScheduler::CancelNotifications() {
  ClearLocalNotifications();
  _pending.clear();
}

void LocalNotificationScheduler::ClearLocalNotifications() {
  if (auto device = NotificationPackage::NotificationApi) device->ClearLocalNotifications();
}

void LocalNotificationScheduler::ScheduleAllNotifications() {
  constexpr int64_t minScheduleTimeSeconds = 5;
  ClearLocalNotifications();
  const int64_t now = _globalTimeFacade->ServerTime();
  auto secondsUntil = [now](const LocalNotificationData& data) { return (data.TimeStamp - now) / 1000; };
  std::erase_if(_pending, [&](const auto& entry) { return secondsUntil(entry.second) <= minScheduleTimeSeconds; });
  auto device = NotificationPackage::NotificationApi;
  if (!device) return;
  for (const auto& [id, data] : _pending) {
    device->ScheduleLocalNotification({.Message = data.Message,
                                       .SecondsUntilShown = int32_t(secondsUntil(data)),
                                       .ExtraDataKeys = {"DeepLink"},
                                       .ExtraDataValues = {data.DeepLink}});
  }
}

}  // namespace Quib
