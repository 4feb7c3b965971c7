/*
 * Turns a bound bool into pointer reception for a graphic and usability for a control; a value of
 * another type changes nothing.
 */
#include "source/Common/Bindings/Unused/RaycastTargetBinding.h"

#include "engine/ui/Controls.h"

namespace Quib {

DESCRIBE(RaycastTargetBinding, Binding, _inverse, _graphic);

void RaycastTargetBinding::SetValue(const Engine::Any& value) {
  if (!value.Is<bool>()) return;
  // With _inverse set, true gives false and false gives true.
  const bool isActive = value.ToBool() != _inverse;
  if (!_graphic) _graphic = Owner().Find<Engine::Graphic>();
  if (_graphic) _graphic->ReceivesPointer = isActive;
  if (auto control = Owner().Find<Engine::Control>()) control->Interactable = isActive;
}

}  // namespace Quib
