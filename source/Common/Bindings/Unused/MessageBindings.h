#pragma once

#include "engine/ui/Pointer.h"
#include "framework/Messaging/Unused/SetAnimatorParameterOnMessage.h"

namespace Quib {

// Messages between the objects of a screen, without a view model.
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
