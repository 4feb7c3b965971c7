#pragma once

#include "framework/Messaging/MessageRouter.h"
#include "source/Game/Queue/ExecutionConstraints.h"

namespace Quib {

class CallbackQueueCommand : public BaseQueueCommand {
 public:
  CallbackQueueCommand(Engine::Callback<void()> callback, EQueuePriority priority)
      : BaseQueueCommand(priority, false, false), _callback(std::move(callback)) {}
  void Execute() override {
    _callback();
    BaseQueueCommand::Execute();
  }

 private:
  Engine::Callback<void()> _callback;
};

class PatientCallbackCommand : public CallbackQueueCommand {  // interrupts no battle, loading screen or popup
 public:
  explicit PatientCallbackCommand(Engine::Callback<void()> callback)
      : CallbackQueueCommand(std::move(callback), EQueuePriority::UIState_InterstitialPopup) {
    AddConstraint(NotInUIStatesConstraint::ForInterstitials());
    AddConstraint(NotAtVadovGameState::Instance());
  }
};

template <class T>
class RaiseMessageCommand : public BaseQueueCommand {  // it isn't a popup, so OnExecute isn't raised
 public:
  RaiseMessageCommand(std::shared_ptr<const IExecutionConstraint> constraint, T message, EQueuePriority priority,
                      bool invalidDuringTutorial, bool canExecuteDuringTutorial)
      : BaseQueueCommand(priority, invalidDuringTutorial, canExecuteDuringTutorial), _message(std::move(message)) {
    AddConstraint(std::move(constraint));
  }
  void Execute() override { Morvent::MessageRouter::RaiseMessage(_message); }

 private:
  T _message;
};

}  // namespace Quib
