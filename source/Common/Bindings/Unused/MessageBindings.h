#pragma once

#include "engine/ui/Pointer.h"
#include "framework/Messaging/Unused/SetAnimatorParameterOnMessage.h"

namespace Quib {

// What the objects of a screen tell each other, without a view model between them.
ENUM(EQuibUIMessages, None = 0, LevelUpClicked = 10, LevelUpConfirmClicked = 11, LevelUpCancelClicked = 12);

// Raises its message when its object is tapped.
class ClickMessageBinding : public Engine::Component, public Engine::IClickHandler {
 public:
  EQuibUIMessages MessageToSend = EQuibUIMessages::None;
  void HandleClick(Engine::PointerEvent& event) override;
  DESCRIBED(ClickMessageBinding)
};

class AnimatorBoolMessageBinding : public Morvent::SetAnimatorBoolOnMessage<EQuibUIMessages> {
  DESCRIBED(AnimatorBoolMessageBinding)
};
class AnimatorTriggerMessageBinding : public Morvent::SetAnimatorTriggerOnMessage<EQuibUIMessages> {
  DESCRIBED(AnimatorTriggerMessageBinding)
};

}  // namespace Quib
