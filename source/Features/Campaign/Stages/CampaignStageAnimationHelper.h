#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace Engine {
struct Animator;
}

namespace Quib {

class AnimationCurveBinding;

// Called by the animation of a stage that opens: the enemies appear one by one, then the rewards.
class CampaignStageAnimationHelper : public Engine::Component {
 public:
  void TriggerTazoAnimation(int32_t index);  // for the enemy in that place
  void TriggerRewardAnimations();

 private:
  std::string _triggerName = "unlock_now";
  std::vector<Engine::Ref<Engine::Animator>> _tazos;
  std::vector<Engine::Ref<AnimationCurveBinding>> _rewards;
  DESCRIBED(CampaignStageAnimationHelper)
};

}  // namespace Quib
