/*
 * Ties clicks and animator parameters to EQuibUIMessages. The click binding raises its message
 * through the MessageRouter, and the animator bindings get their behaviour from the Morvent
 * templates.
 */
#include "source/Common/Bindings/Unused/MessageBindings.h"

namespace Quib {

DESCRIBE(ClickMessageBinding, Engine::Component, MessageToSend);
DESCRIBE(AnimatorBoolMessageBinding, Engine::Component, Message, ParameterToSet, ValueToSet, GetValueFromMessage);
DESCRIBE(AnimatorTriggerMessageBinding, Engine::Component, Message, ParameterToSet, ValueToSet, GetValueFromMessage);

void ClickMessageBinding::HandleClick(Engine::PointerEvent&) {
  // None stands for no choice and is not raised.
  if (MessageToSend != EQuibUIMessages::None) Morvent::MessageRouter::RaiseMessage(MessageToSend);
}

}  // namespace Quib
