/*
 * Activates scene objects either one after another with pauses or singly by index. The delayed
 * binding puts each change into a queue, its own or the one shared by all global bindings, and a
 * single coroutine per queue works it off.
 */
#include "source/Common/Bindings/Unused/ActivatorVariants.h"

#include "framework/Frames/EventProxy.h"

namespace Quib {

DESCRIBE(DelayedActivatorBinding, ActivatorBinding, _delayedTime, _isGlobal);
DESCRIBE(ActiveByIndexBinding, Binding, _objectsToActivate);

const std::shared_ptr<DelayedActivatorBinding::Activations> DelayedActivatorBinding::_delayedGlobalActivations =
    std::make_shared<Activations>();

void DelayedActivatorBinding::SetTargetActive(Engine::SceneObject& target, bool isActive) {
  const auto& activations = _isGlobal ? _delayedGlobalActivations : _delayedActivations;
  activations->Pending.push_back({target, isActive});
  if (!activations->Run.IsRunning()) {
    // A running coroutine picks up later entries itself. Its pause is that of the binding that
    // started it, for entries of other global bindings too.
    activations->Run = Morvent::EventProxy::StartCoroutine(ActivateInTurn(activations, _delayedTime));
  }
}

// Holds the queue by shared pointer, so it outlives the binding.
Engine::Routine DelayedActivatorBinding::ActivateInTurn(std::shared_ptr<Activations> activations, float delay) {
  while (!activations->Pending.empty()) {
    co_await Engine::Seconds(delay);
    const DelayedObject next = activations->Pending.front();
    activations->Pending.erase(activations->Pending.begin());
    ActiveObject(next);
  }
}

void DelayedActivatorBinding::ActiveObject(const DelayedObject& entry) {
  // The target may be gone after the pause.
  if (entry.Target) entry.Target->SetActive(entry.IsActive);
}

void ActiveByIndexBinding::SetValue(const Engine::Any& value) {
  const auto* change = value.As<std::pair<int32_t, bool>>();
  if (!change || change->first < 0 || size_t(change->first) >= _objectsToActivate.size()) return;
  if (const auto& target = _objectsToActivate[size_t(change->first)]) target->SetActive(change->second);
}

}  // namespace Quib
