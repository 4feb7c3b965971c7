#pragma once

#include "engine/core/Object.h"

namespace Quib {

class ArenaTournamentService;
class GlobalTimeFacade;
class MobileFacade;
enum class ELocalNotificationCategory : int32_t;

// Schedules two notifications on the device, at different times before a tournament of the player changes its phase.
class ArenaLocalNotificationManager : public Engine::Object {
 public:
  ArenaLocalNotificationManager(Engine::Ref<MobileFacade> mobileFacade, Engine::Ref<GlobalTimeFacade> timeFacade,
                                Engine::Ref<ArenaTournamentService> arenaTournamentService);

 private:
  void UpdateArenaLocalNotifications();
  void ScheduleReminder(ELocalNotificationCategory category, float secondsBefore);

  Engine::Ref<MobileFacade> _mobileFacade;
  Engine::Ref<GlobalTimeFacade> _timeFacade;
  Engine::Ref<ArenaTournamentService> _arenaTournamentService;
};

}  // namespace Quib
