#include "source/Features/BattleView/Feedback/BattleEffectFeedbackManager.h"

#include "engine/core/Error.h"

namespace Quib {

void BattleEffectFeedbackManager::PlayEffectFeedback(const std::string&, const Engine::Ref<ISceneObject>&, int32_t) {
  Engine::NotBuilt("BattleEffectFeedbackManager::PlayEffectFeedback");
}
void BattleEffectFeedbackManager::DispatchFeedbackClips() {
  Engine::NotBuilt("BattleEffectFeedbackManager::DispatchFeedbackClips");
}
void BattleEffectFeedbackManager::SwapIdleAnimation(const Battle::IdleSwapVadovFlowEvent&) {
  Engine::NotBuilt("BattleEffectFeedbackManager::SwapIdleAnimation");
}
void BattleEffectFeedbackManager::ChangeShaderMaterials(const ISceneObject&, const std::string&) {
  Engine::NotBuilt("BattleEffectFeedbackManager::ChangeShaderMaterials");
}
void BattleEffectFeedbackManager::ResetShaderMaterials(const ISceneObject&) {
  Engine::NotBuilt("BattleEffectFeedbackManager::ResetShaderMaterials");
}
void BattleEffectFeedbackManager::RemovePersistentBuffFeedback(const ISceneObject&) {
  Engine::NotBuilt("BattleEffectFeedbackManager::RemovePersistentBuffFeedback");
}

}  // namespace Quib
