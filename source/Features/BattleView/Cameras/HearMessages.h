#pragma once

#include "source/Common/ViewModels/ListenWhileShown.h"

namespace Quib {

// Adds the handlers of a component as listeners, or removes them. Each handler's argument type is its message. For
// HandleEnable and HandleDisable:
// HearMessages<&Marks::Show, &Marks::Hide>(this, isOn);
template <auto... handlers, class C>
void HearMessages(C* self, bool isOn) {
  const auto change = [&]<auto handler>() {
    using Message = typename HeardMessage<decltype(handler)>::Type;
    if (isOn) {
      Morvent::MessageRouter::AddListener<Message>(Engine::Bind<handler>(self));
    } else {
      Morvent::MessageRouter::RemoveListener<Message>(Engine::Bind<handler>(self));
    }
  };
  (change.template operator()<handlers>(), ...);
}

}  // namespace Quib
