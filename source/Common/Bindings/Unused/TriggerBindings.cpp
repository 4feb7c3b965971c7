/*
 * Turns bound values into wired events or animator triggers. An index is stored first and read
 * only when its trigger is fired, so a value that comes during the wait simply replaces the older
 * one.
 */
#include "source/Common/Bindings/Unused/TriggerBindings.h"

#include "engine/animation/Animator.h"
#include "framework/Frames/EventProxy.h"

namespace Quib {

DESCRIBE(TriggerBinding, Binding, _onChangeValue);
DESCRIBE(IndexBasedTriggerAnimation, Binding, _items);

void IndexBasedTriggerAnimation::HandleCreation() { _animator = Owner().FindAbove<Engine::Animator>(); }

void IndexBasedTriggerAnimation::SetValue(const Engine::Any& value) {
  _currentIndexValue = value;
  SetTrigger();
}

bool IndexBasedTriggerAnimation::CanTrigger() const {
  return _animator && _animator->IsInitialized() && Owner().IsActiveInScene();
}

void IndexBasedTriggerAnimation::SetTrigger() {
  if (CanTrigger()) {
    const int64_t index = _currentIndexValue.ToInt();
    // With three items, -1 and 3 fire nothing; an empty name gives an index no trigger.
    if (index < 0 || size_t(index) >= _items.size() || _items[size_t(index)].empty()) return;
    _animator->SetTrigger(_items[size_t(index)]);
  } else if (!_waitForInitializeRoutine.IsRunning()) {
    _waitForInitializeRoutine = Morvent::EventProxy::StartCoroutine(TriggerWhenReady());  // goes on while inactive
  }
}

Engine::Routine IndexBasedTriggerAnimation::TriggerWhenReady() {
  co_await Engine::Until([this] { return CanTrigger(); });
  SetTrigger();
}

}  // namespace Quib
