#include "framework/UI/Extension/Unused/PointerEventListener.h"

#include "engine/core/Log.h"
#include "framework/UI/Extension/Unused/UIEventSystem.h"

namespace Morvent {

DESCRIBE(PointerEventListener::EventTypeListener, void, EventType, PointerEventType, Animation);
DESCRIBE(PointerEventListener, Engine::Component, _eventList);

void PointerEventListener::HandleCreation() {
  _animator = Owner().Find<Engine::Animator>();
  if (!_animator) {
    Engine::Log::Error("Unable to find a Animator", this);
    Engine::Destroy(this);
    return;
  }
  for (const EventTypeListener& entry : _eventList) {
    if (entry.EventType.empty() || entry.Animation.empty()) continue;
    UIEventSystem::Instance().AddEventListener(entry.EventType, Engine::Bind<&PointerEventListener::OnEvent>(this));
  }
}

void PointerEventListener::OnEvent(const std::string& eventType, const Engine::ValueList& evtParams) {
  auto* kind = evtParams.empty() ? nullptr : evtParams[0].As<EPointerEventType>();
  if (!_animator || !kind) return;
  for (const EventTypeListener& entry : _eventList) {
    if (entry.EventType == eventType && entry.PointerEventType == *kind) _animator->SetTrigger(entry.Animation);
  }
}

}  // namespace Morvent
