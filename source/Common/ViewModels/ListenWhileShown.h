#pragma once

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

template <class Handler>
struct ListenerMessage;
template <class C, class M>
struct ListenerMessage<void (C::*)(const M&)> {
  using Type = M;
};

// Lets the view model get messages only while it is shown. The argument of each handler determines its message. Call it
// once, in HandleCreation or Initialize: ListenWhileShown<&Bars::Add, &Bars::Remove>(this);
template <auto... handlers, class C>
void ListenWhileShown(C* self) {
  using Morvent::MessageRouter;
  const Engine::Callback<void()> listen = Engine::Bind(self, [self] {
    (MessageRouter::AddListener<typename ListenerMessage<decltype(handlers)>::Type>(Engine::Bind<handlers>(self)), ...);
  });
  self->OnShowEvent.Add(listen);
  self->OnHideEvent.Add(Engine::Bind(self, [self] {
    (MessageRouter::RemoveListener<typename ListenerMessage<decltype(handlers)>::Type>(Engine::Bind<handlers>(self)),
     ...);
  }));
  if (self->ViewModel::IsShown()) listen();  // a screen without a context may be initialised while it is shown
}

}  // namespace Quib
