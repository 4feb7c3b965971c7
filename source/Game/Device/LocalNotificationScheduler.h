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

// What the device will remind the player of. It learns of it only when the game goes to the background, and forgets it
// when the player is back.
class LocalNotificationScheduler : public Engine::Object {
 public:
  explicit LocalNotificationScheduler(Engine::Ref<GlobalTimeFacade> globalTimeFacade);

  void ScheduleLocalNotification(LocalNotificationData data);  // in place of the one with its id; past: nothing
  void CancelNotification(int32_t id);
  void CancelNotifications();  // also notifications that the device knows

 private:
  void ScheduleAllNotifications();
  void HandleQuit(const QuitApplicationMessage&) { ScheduleAllNotifications(); }
  void ClearLocalNotifications();

  std::map<int32_t, LocalNotificationData> _pending;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
};

}  // namespace Quib
