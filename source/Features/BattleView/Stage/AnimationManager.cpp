#include "source/Features/BattleView/Stage/AnimationManager.h"

#include "source/Features/BattleView/Animation/QuibAnimationView.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/Director/VadovViewConstants.h"
#include "source/Features/BattleView/Effects/CharacterComponent.h"
#include "source/Features/BattleView/Stage/QuibSceneView.h"

namespace Quib {

// ---- The states of each object

void AnimationManager::RegisterAnimationStates(const std::string& sceneObjectId, AnimationStates animationStates) {
  _actors[sceneObjectId].States = std::move(animationStates);
}

const IAnimationBuffer::Clips* AnimationManager::GetAnimation(const std::string& sceneObjectId,
                                                              const std::string& state) const {
  const auto actor = _actors.find(sceneObjectId);
  if (actor == _actors.end()) return nullptr;
  const auto clips = actor->second.States.find(state);
  return clips == actor->second.States.end() ? nullptr : &clips->second;
}

void AnimationManager::SetDefaultAnim(const std::string& sceneObjectId, const std::string& defaultState) {
  _actors[sceneObjectId].DefaultState = defaultState;
}
bool AnimationManager::IsDefaultAnim(const std::string& sceneObjectId, const std::string& state) const {
  const auto actor = _actors.find(sceneObjectId);
  return actor != _actors.end() && actor->second.DefaultState == state;
}
void AnimationManager::SetLastIdleSwappedAnimation(const std::string& sceneObjectId, const std::string& idleAnimation) {
  _actors[sceneObjectId].IdleSwap = idleAnimation;
}

// While an effect replaces the idle pose, all variants of "idle" play that pose: "idle_angry" plays "frozen".
const IAnimationBuffer::Clips* AnimationManager::ChooseAnimation(const std::string& sceneObjectId,
                                                                 const std::string& state) const {
  const auto found = _actors.find(sceneObjectId);
  if (found == _actors.end()) return nullptr;
  const Actor& actor = found->second;
  const auto isIn = [](std::string_view word, const std::string& text) { return text.find(word) != std::string::npos; };
  if (!actor.IdleSwap.empty() && isIn(VadovViewConstants::AnimStateIdle, state)) {
    return GetAnimation(sceneObjectId, actor.IdleSwap);
  }
  return GetAnimation(sceneObjectId, isIn(state, actor.DefaultState) ? actor.DefaultState : state);
}

// ---- Playing them

void AnimationManager::PlayAnimation(const ISceneObject& sceneObject, const std::string& state, bool useBlend,
                                     bool needToWait) {
  const auto component = sceneObject.GetSceneComponentOfType<AnimationComponent>();
  const auto* clips = ChooseAnimation(sceneObject.Identifier(), state);
  if (component && clips && !clips->empty())
    _view.Clips->PlaySceneObjectAnimation(*component, *clips, useBlend, needToWait);
}

void AnimationManager::PlayAnimation(const std::string& sceneObjectId, const std::string& state, bool useBlend,
                                     bool needToWait) {
  for (const auto& sceneObject : _view.Objects->GetSceneObjects(sceneObjectId, /*excludeHelpers=*/true)) {
    PlayAnimation(*sceneObject, state, useBlend, needToWait);
  }
}

void AnimationManager::ResetToDefault() {
  for (const auto& [id, actor] : _actors) {
    const bool isFallen = actor.DefaultState == VadovViewConstants::AnimStateKoed;  // must not get up to fall again
    if (actor.DefaultState.empty() || isFallen) continue;
    PlayAnimation(id, actor.DefaultState, /*useBlend=*/true, /*needToWait=*/false);
  }
}

}  // namespace Quib
