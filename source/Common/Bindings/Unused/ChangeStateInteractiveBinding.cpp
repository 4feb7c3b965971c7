/*
 * Enables or disables the ChangeStateComponent found on its object at creation, by a bound bool
 * that Inverse flips. Without the component or a bool nothing changes.
 */
#include "source/Common/Bindings/Unused/ChangeStateInteractiveBinding.h"

#include "framework/UI/ChangeStateComponent.h"

namespace Quib {

DESCRIBE(ChangeStateInteractiveBinding, Binding, Inverse);

void ChangeStateInteractiveBinding::HandleCreation() { _stateComp = Owner().Find<Morvent::ChangeStateComponent>(); }

void ChangeStateInteractiveBinding::SetValue(const Engine::Any& value) {
  const bool* isInteractive = value.As<bool>();
  if (isInteractive && _stateComp) _stateComp->SetEnabled(*isInteractive != Inverse);
}

}  // namespace Quib
