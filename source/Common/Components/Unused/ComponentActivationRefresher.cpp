/*
 * Switches its targets to one state, waits some frames, and switches them to the opposite one.
 */
#include "source/Common/Components/Unused/ComponentActivationRefresher.h"

#include "framework/Frames/EventProxy.h"

namespace Quib {

DESCRIBE(ComponentActivationRefresher, Engine::Component, _targetComponents, _framesToWait, _invert, Refresh);

void ComponentActivationRefresher::Refresh() {
  SetTargets(_invert);
  StartWaitRoutine();
}

void ComponentActivationRefresher::SetTargets(bool isEnabled) {
  for (const auto& target : _targetComponents) {
    if (target) target->SetEnabled(isEnabled);
  }
}

void ComponentActivationRefresher::StartWaitRoutine() {
  // Without this, the wait of an earlier refresh would go on and end the new one too soon.
  StopWaitRoutine();
  _waitRoutine = Morvent::EventProxy::StartCoroutine(WaitAndReset());
}

void ComponentActivationRefresher::StopWaitRoutine() { Morvent::EventProxy::StopCoroutine(_waitRoutine); }

Engine::Routine ComponentActivationRefresher::WaitAndReset() {
  // The number may be a fraction: 1.5 waits two frames, and 0 doesn't wait at all.
  for (int32_t i = 0; float(i) < _framesToWait; ++i) co_await Engine::NextFrame();
  SetTargets(!_invert);
}

}  // namespace Quib
