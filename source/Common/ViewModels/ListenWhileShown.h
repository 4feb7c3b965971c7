#pragma once

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

template <class Handler>
struct HeardMessage;
template <class C, class M>
struct HeardMessage<void (C::*)(const M&)> {
  using Type = M;
};

// Hears messages as long as the view model shows; the argument of each handler names its message. Once, in HandleCreation
// or Initialize: ListenWhileShown<&Bars::Add, &Bars::Remove>(this);
template <auto... handlers, class C>
void ListenWhileShown(C* self) {
  using Morvent::MessageRouter;
  self->OnShowEvent.Add(Engine::Bind(self, [self] {
    (MessageRouter::AddListener<typename HeardMessage<decltype(handlers)>::Type>(Engine::Bind<handlers>(self)), ...);
  }));
  self->OnHideEvent.Add(Engine::Bind(self, [self] {
    (MessageRouter::RemoveListener<typename HeardMessage<decltype(handlers)>::Type>(Engine::Bind<handlers>(self)), ...);
  }));
}

}  // namespace Quib
