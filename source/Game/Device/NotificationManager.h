#pragma once

#include "source/Game/Device/LocalNotificationScheduler.h"

namespace Quib {

class GILocalNotification;
enum class ELocalNotificationCategory : int32_t;

// Reminds players of the game while they are away. The texts are in the catalogue; without it nothing is scheduled.
class NotificationManager : public Engine::Object {
 public:
  NotificationManager();

  bool EnableNotification() const;  // the player's switch; off until it is first set
  void SetEnableNotification(bool isEnabled);
  bool HasNotificationData() const;  // true if the switch was ever set

  // message: the key of a text to be inserted into the reminder's.
  void ScheduleNotification(ELocalNotificationCategory category, int32_t seconds, const std::string& message = "");
  void SetupDefaultNotifications();  // one for tomorrow
  // Schedules a notification that its feature has chosen, whatever the switch says.
  void ScheduleCustomNotificationWithTimestamp(int32_t id, const GILocalNotification& localNotification,
                                               const std::string& message, int64_t timestamp);
  void CancelNotification(ELocalNotificationCategory category) { CancelCustomNotification(int32_t(category)); }
  void CancelCustomNotification(int32_t id) { _scheduler->CancelNotification(id); }
  void CancelNotifications() { _scheduler->CancelNotifications(); }

 private:
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
  Engine::Owned<LocalNotificationScheduler> _scheduler;
};

}  // namespace Quib
