#pragma once

#include "source/Common/ViewModels/ListenWhileShown.h"

namespace Quib {

// Adds the handlers of a component as listeners, or removes them. Each handler's argument type is its message. For
// HandleEnable and HandleDisable:
// ListenToMessages<&Marks::Show, &Marks::Hide>(this, isOn);
template <auto... handlers, class C>
void ListenToMessages(C* self, bool isOn) {
  const auto change = [&]<auto handler>() {
    using Message = typename ListenerMessage<decltype(handler)>::Type;
    if (isOn) {
      Morvent::MessageRouter::AddListener<Message>(Engine::Bind<handler>(self));
    } else {
      Morvent::MessageRouter::RemoveListener<Message>(Engine::Bind<handler>(self));
    }
  };
  (change.template operator()<handlers>(), ...);
}

}  // namespace Quib
