#include "source/Features/BattleView/Hud/VadovTextFeedback.h"

#include "source/Features/BattleView/Hud/TextFeedbackContext.h"

namespace Quib {

DESCRIBE(VadovTextFeedback, ViewModel, TextFeedback, TextColor);

void VadovTextFeedback::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  const auto* context = data.As<TextFeedbackContext>();
  if (!context) return;
  TextFeedback = context->Label;
  TextColor = context->Color;
  _isLeftAnimation = context->LeftAnimation;
}

void VadovTextFeedback::OnStateEnter(Engine::Animator& animator, const Engine::StateInfo& stateInfo, int32_t) {
  if (stateInfo.IsNamed("off")) animator.SetTrigger(_isLeftAnimation ? "Show_Left" : "Show_Right");
  if (stateInfo.IsNamed("End")) OnShowFinished.Raise(*this);
}

}  // namespace Quib
