#include "source/Features/Campaign/Stages/CampaignStageAnimationHelper.h"

#include "engine/animation/Animator.h"
#include "source/Common/Bindings/AnimationCurveBinding.h"

namespace Quib {

DESCRIBE(CampaignStageAnimationHelper, Engine::Component, _triggerName, _tazos, _rewards, TriggerTazoAnimation,
         TriggerRewardAnimations);

void CampaignStageAnimationHelper::TriggerTazoAnimation(int32_t index) {
  if (index < 0 || size_t(index) >= _tazos.size() || !_tazos[size_t(index)]) return;
  Engine::Animator& tazo = *_tazos[size_t(index)];
  tazo.SetEnabled(true);
  tazo.SetTrigger(_triggerName);
}

void CampaignStageAnimationHelper::TriggerRewardAnimations() {
  for (const auto& reward : _rewards) {
    if (reward) reward->Play();
  }
}

}  // namespace Quib
