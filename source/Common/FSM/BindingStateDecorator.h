#pragma once

#include "engine/core/Callback.h"
#include "source/Common/FSM/StateDecorator.h"

namespace Quib {

template <class T>
class PropertyBinding;

// Sets a view model's property to one value when its state is entered, and to another one when it is left. Each is a
// value, or a function that is called every time. Belongs to the view model that has the property.
template <class T>
class BindingStateDecorator : public StateDecorator {
 public:
  BindingStateDecorator(PropertyBinding<T>& binding, std::shared_ptr<IState> state)
      : BindingStateDecorator(binding, T(), T(), std::move(state)) {}
  template <class Enter, class Exit>
  BindingStateDecorator(PropertyBinding<T>& binding, Enter enter, Exit exit, std::shared_ptr<IState> state)
      : StateDecorator(std::move(state)),
        _binding(binding),
        _enterFunc(MakeGetter(std::move(enter))),
        _exitFunc(MakeGetter(std::move(exit))) {}

  void Enter() override {
    StateDecorator::Enter();
    _binding = _enterFunc();
  }
  void Exit() override {
    StateDecorator::Exit();
    _binding = _exitFunc();
  }

 private:
  template <class V>
  static Engine::Callback<T()> MakeGetter(V given) {
    if constexpr (std::convertible_to<V, T> && !std::invocable<V&>) {
      return [value = T(std::move(given))] { return value; };
    } else {
      return given;
    }
  }

  PropertyBinding<T>& _binding;
  Engine::Callback<T()> _enterFunc, _exitFunc;
};

}  // namespace Quib
