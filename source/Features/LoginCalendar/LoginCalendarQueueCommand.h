#pragma once

#include "source/Game/Queue/ChangeStateQueueCommand.h"

namespace Quib {

class LoginCalendarService;

// Shows the calendars if they are new or have a reward to claim, or if the player has asked for a certain one.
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
  std::string _eventId;  // the calendar that the player has asked for; "" if there is none
};

}  // namespace Quib
