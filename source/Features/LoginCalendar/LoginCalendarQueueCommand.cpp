#include "source/Features/LoginCalendar/LoginCalendarQueueCommand.h"

#include "framework/Frames/EventProxy.h"
#include "source/Features/LoginCalendar/LoginCalendarInfo.h"
#include "source/Features/LoginCalendar/LoginCalendarService.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

LoginCalendarQueueCommand::LoginCalendarQueueCommand(bool hasNewCalendars,
                                                     Engine::Ref<LoginCalendarService> loginCalendarService,
                                                     EQueuePriority priority, const std::string& eventId)
    : ChangeStateFromHomeScreenCommand(UIStateConstants::LOGIN_CALENDAR, priority, false,
                                       eventId.empty() ? Engine::Any() : Engine::Any(eventId)),
      _loginCalendarService(std::move(loginCalendarService)),
      _hasNewCalendars(hasNewCalendars),
      _eventId(eventId) {}

bool LoginCalendarQueueCommand::IsValid() {
  if (!ChangeStateFromHomeScreenCommand::IsValid() || !_loginCalendarService->HasCalendarOf("")) return false;
  return _hasNewCalendars || _loginCalendarService->HasCalendarsWithClaimableRewards() ||
         (!_eventId.empty() && _loginCalendarService->HasCalendarOf(_eventId));
}

bool LoginCalendarQueueCommand::CanExecute() {
  const auto game = The<QuibStateManager>();
  return ChangeStateFromHomeScreenCommand::CanExecute() && game->CurrentState() == GameState::Home;
}

void LoginCalendarQueueCommand::Execute() {
  Morvent::EventProxy::InvokeNextFrame(
      [self = shared_from_this()] { self->ChangeStateFromHomeScreenCommand::Execute(); });
}

}  // namespace Quib
