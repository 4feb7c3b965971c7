#pragma once

#include "source/Game/Queue/ChangeStateQueueCommand.h"

namespace Quib {

class LoginCalendarService;

// Shows the calendars while they have something for the player, or the one that he wants to see.
class LoginCalendarQueueCommand : public ChangeStateFromHomeScreenCommand,
                                  public std::enable_shared_from_this<LoginCalendarQueueCommand> {
 public:
  LoginCalendarQueueCommand(bool hasNewCalendars, Engine::Ref<LoginCalendarService> loginCalendarService,
                            EQueuePriority priority, const std::string& eventId = "");
  bool IsValid() override;
  bool CanExecute() override;
  void Execute() override;

 private:
  Engine::Ref<LoginCalendarService> _loginCalendarService;
  bool _hasNewCalendars;
  std::string _eventId;  // "": none in particular
};

}  // namespace Quib
