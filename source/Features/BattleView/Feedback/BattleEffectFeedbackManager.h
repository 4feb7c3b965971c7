#pragma once

#include "source/Features/BattleView/Director/StagePart.h"
#include "source/Features/BattleView/Feedback/FeedbackEventArgs.h"

namespace Quib {

namespace Battle {
struct IdleSwapVadovFlowEvent;
}

// Shows effects on fighters by the timelines that authors have made for them, and keeps the view busy meanwhile.
class BattleEffectFeedbackManager : public StagePart {
 public:
  using StagePart::StagePart;

  // By the name of an EStatusEffectType or a FeedbackType; it begins with DispatchFeedbackClips.
  void PlayEffectFeedback(const std::string& effectType, const Engine::Ref<ISceneObject>& sceneTarget,
                          int32_t changeCount);
  void DispatchFeedbackClips();
  void SwapIdleAnimation(const Battle::IdleSwapVadovFlowEvent& swap);  // how a fighter stands

  void ChangeShaderMaterials(const ISceneObject& sceneObject, const std::string& effect);  // whatever lasts on him
  void ResetShaderMaterials(const ISceneObject& sceneObject);

  void RemovePersistentBuffFeedback(const ISceneObject& sceneObject);  // all that lasts on him
};

}  // namespace Quib
