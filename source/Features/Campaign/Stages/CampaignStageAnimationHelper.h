#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace Engine {
struct Animator;
}

namespace Quib {

class AnimationCurveBinding;

// What the clip of a stage that opens sets off, one after the other: its enemies come up, then what they guard.
class CampaignStageAnimationHelper : public Engine::Component {
 public:
  void TriggerTazoAnimation(int32_t index);  // of the enemy in that place
  void TriggerRewardAnimations();

 private:
  std::string _triggerName = "unlock_now";
  std::vector<Engine::Ref<Engine::Animator>> _tazos;
  std::vector<Engine::Ref<AnimationCurveBinding>> _rewards;
  DESCRIBED(CampaignStageAnimationHelper)
};

}  // namespace Quib
