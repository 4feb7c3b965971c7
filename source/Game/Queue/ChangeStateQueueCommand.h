#pragma once

#include <string>

#include "framework/Messaging/MessageRouter.h"
#include "source/Game/Queue/ExecutionConstraints.h"

namespace Quib {

// Opens a screen or popup.
class ChangeStateQueueCommand : public BaseQueueCommand {
 public:
  ChangeStateQueueCommand(std::string state, EQueuePriority priority, bool invalidDuringTutorial = false,
                          Engine::Any context = {}, bool canExecuteDuringTutorial = false);
  std::string ToString() override;
  void Execute() override;

 private:
  std::string _targetState;
  Engine::Any _context;
};

// Enters its state from home, with nothing open there.
struct ChangeStateFromHomeScreenCommand : ChangeStateQueueCommand {
  ChangeStateFromHomeScreenCommand(std::string state, EQueuePriority priority, bool invalidDuringTutorial = false,
                                   Engine::Any context = {});
};
struct InterstitialPopupQueueCommand : ChangeStateFromHomeScreenCommand {
  using ChangeStateFromHomeScreenCommand::ChangeStateFromHomeScreenCommand;
};

// Enters its state from home or a screen of the alliance.
struct ChangeStateHomeOrAllianceCommand : ChangeStateQueueCommand {
  ChangeStateHomeOrAllianceCommand(std::string state, EQueuePriority priority);
};

// The screen gets its data in a message before it opens, and also as its context, in case its scene isn't loaded yet.
template <class T>
class ChangeStateMessageAnywhereQueueCommand : public ChangeStateQueueCommand {
 public:
  ChangeStateMessageAnywhereQueueCommand(std::string state, T message, EQueuePriority priority)
      : ChangeStateQueueCommand(std::move(state), priority, false, Engine::Any(message)),
        _message(std::move(message)) {}
  void Execute() override {
    Morvent::MessageRouter::RaiseMessage(_message);
    ChangeStateQueueCommand::Execute();
  }

 private:
  T _message;
};
template <class T>
struct ChangeStateMessageQueueCommand : ChangeStateMessageAnywhereQueueCommand<T> {  // from home
  ChangeStateMessageQueueCommand(std::string state, T message, EQueuePriority priority)
      : ChangeStateMessageAnywhereQueueCommand<T>(std::move(state), std::move(message), priority) {
    this->AddConstraint(AtHomeScreenStateConstraint::Instance());
  }
};

}  // namespace Quib
