#pragma once

#include <map>
#include <string>

#include "engine/core/Object.h"

namespace Quib {

class GlobalTimeFacade;
struct QuitApplicationMessage;

struct LocalNotificationData {
  int32_t Id = 0;
  int64_t TimeStamp = 0;  // when the notification is due: Unix milliseconds of the server's time
  std::string Message, DeepLink;
  bool operator==(const LocalNotificationData&) const = default;
};

// The notifications that the device will show. They are passed to the device only when the game goes to the background,
// and removed there when the game comes back.
class LocalNotificationScheduler : public Engine::Object {
 public:
  explicit LocalNotificationScheduler(Engine::Ref<GlobalTimeFacade> globalTimeFacade);

  // Replaces the one with the same id; ignored if its time is past.
  void ScheduleLocalNotification(LocalNotificationData data);
  void CancelNotification(int32_t id);
  void CancelNotifications();  // also those that were passed to the device

 private:
  void ScheduleAllNotifications();
  void HandleQuit(const QuitApplicationMessage&) { ScheduleAllNotifications(); }
  void ClearLocalNotifications();

  std::map<int32_t, LocalNotificationData> _pending;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
};

}  // namespace Quib
