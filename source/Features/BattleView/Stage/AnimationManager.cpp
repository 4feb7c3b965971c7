#include "source/Features/BattleView/Stage/AnimationManager.h"

#include "engine/core/Error.h"

namespace Quib {

void AnimationManager::RegisterAnimationStates(const std::string&, AnimationStates) {
  Engine::NotBuilt("AnimationManager::RegisterAnimationStates");
}
const IAnimationBuffer::Clips* AnimationManager::GetAnimation(const std::string&, const std::string&) const {
  Engine::NotBuilt("AnimationManager::GetAnimation");
}
void AnimationManager::PlayAnimation(const ISceneObject&, const std::string&, bool, bool) {
  Engine::NotBuilt("AnimationManager::PlayAnimation");
}
void AnimationManager::PlayAnimation(const std::string&, const std::string&, bool, bool) {
  Engine::NotBuilt("AnimationManager::PlayAnimation");
}
void AnimationManager::SetDefaultAnim(const std::string&, const std::string&) {
  Engine::NotBuilt("AnimationManager::SetDefaultAnim");
}
void AnimationManager::SetLastIdleSwappedAnimation(const std::string&, const std::string&) {
  Engine::NotBuilt("AnimationManager::SetLastIdleSwappedAnimation");
}
void AnimationManager::ResetToDefault() { Engine::NotBuilt("AnimationManager::ResetToDefault"); }

}  // namespace Quib
