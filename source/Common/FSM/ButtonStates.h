#pragma once

#include <string>

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/FSM/StateDecorator.h"

namespace Quib {

// A state in which a button does something when it is clicked.
struct IButtonState : virtual IState {
  virtual void Click() = 0;
};

// The base of effects of a click. They can be nested.
class ButtonStateDecorator : public StateDecorator, public IButtonState {
 public:
  using StateDecorator::StateDecorator;
  void Click() override {
    if (auto button = std::dynamic_pointer_cast<IButtonState>(_state)) button->Click();
  }
};

class ActionButtonStateDecorator : public ButtonStateDecorator {
 public:
  ActionButtonStateDecorator(Engine::Callback<void()> action, std::shared_ptr<IState> state)
      : ButtonStateDecorator(std::move(state)), _action(std::move(action)) {}
  void Click() override {
    ButtonStateDecorator::Click();
    _action();
  }

 private:
  Engine::Callback<void()> _action;
};

class ChangeUIStateButtonStateDecorator : public ButtonStateDecorator {
 public:
  ChangeUIStateButtonStateDecorator(std::string uiState, std::shared_ptr<IState> state)
      : ButtonStateDecorator(std::move(state)), _uiState(std::move(uiState)) {}
  void Click() override;

 private:
  std::string _uiState;
};

// Sends its message before the inner states act.
template <class T>
class RaiseMessageButtonStateDecorator : public ButtonStateDecorator {
 public:
  RaiseMessageButtonStateDecorator(T message, std::shared_ptr<IState> state)
      : ButtonStateDecorator(std::move(state)), _message(std::move(message)) {}
  void Click() override {
    Morvent::MessageRouter::RaiseMessage(_message);
    ButtonStateDecorator::Click();
  }

 private:
  T _message;
};

}  // namespace Quib
