#include "source/Features/Arena/ArenaLocalNotificationManager.h"

#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Arena/ArenaTournamentService.h"
#include "source/Game/Device/ELocalNotificationCategory.h"
#include "source/Game/Device/MobileFacade.h"
#include "source/Game/Services/GlobalTimeFacade.h"

namespace Quib {

ArenaLocalNotificationManager::ArenaLocalNotificationManager(Engine::Ref<MobileFacade> mobileFacade,
                                                             Engine::Ref<GlobalTimeFacade> timeFacade,
                                                             Engine::Ref<ArenaTournamentService> arenaTournamentService)
    : _mobileFacade(std::move(mobileFacade)),
      _timeFacade(std::move(timeFacade)),
      _arenaTournamentService(std::move(arenaTournamentService)) {
  _arenaTournamentService->OnTournamentUpdated.Add(
      Engine::Bind(this, [this](const auto&, ETournamentUpdateType) { UpdateArenaLocalNotifications(); }));
  _arenaTournamentService->OnTournamentListChanged.Add(
      Engine::Bind<&ArenaLocalNotificationManager::UpdateArenaLocalNotifications>(this));
}

void ArenaLocalNotificationManager::UpdateArenaLocalNotifications() {
  ScheduleReminder(ELocalNotificationCategory::ArenaCallToActionShort, 2400);
  ScheduleReminder(ELocalNotificationCategory::ArenaCallToActionLong, 14400);
}

void ArenaLocalNotificationManager::ScheduleReminder(ELocalNotificationCategory category, float secondsBefore) {
  std::optional<float> next;
  for (const auto& tournament : _arenaTournamentService->GetAllTournaments()) {
    if (!tournament->IsSubscribed()) continue;
    const float left = tournament->GetRemainingSecondsToChangeState(_timeFacade->ServerTime()) - secondsBefore;
    if (left > 0 && (!next || left < *next)) next = left;
  }
  if (next) {
    _mobileFacade->ScheduleNotification(category, int32_t(*next));
  } else {
    _mobileFacade->CancelNotification(category);
  }
}

}  // namespace Quib
