#pragma once

#include "source/Common/Animation/AnimationBuffer.h"
#include "source/Features/BattleView/Director/StagePart.h"
#include "source/Features/BattleView/OrderedNameMap.h"

namespace Quib {

struct ISceneObject;

using AnimationStates = OrderedNameMap<IAnimationBuffer::Clips>;  // by the names that clips use: "idle", "hit"

// The animation states of every fighter and prop, and the default state of each.
class AnimationManager : public StagePart {
 public:
  using StagePart::StagePart;

  void RegisterAnimationStates(const std::string& sceneObjectId, AnimationStates animationStates);
  const IAnimationBuffer::Clips* GetAnimation(const std::string& sceneObjectId, const std::string& state) const;

  // The clips for a state, after the replacements of "idle". Null: the object has no such state.
  const IAnimationBuffer::Clips* ChooseAnimation(const std::string& sceneObjectId, const std::string& state) const;

  // With `needToWait`, the view is busy until the end. A state that the object doesn't have is ignored.
  void PlayAnimation(const ISceneObject& sceneObject, const std::string& state, bool useBlend, bool needToWait);
  void PlayAnimation(const std::string& sceneObjectId, const std::string& state, bool useBlend, bool needToWait);

  void SetDefaultAnim(const std::string& sceneObjectId, const std::string& defaultState);
  bool IsDefaultAnim(const std::string& sceneObjectId, const std::string& state) const;
  void SetLastIdleSwappedAnimation(const std::string& sceneObjectId, const std::string& idleAnimation);
  void ResetToDefault();

 private:
  struct Actor {
    AnimationStates States;
    std::string DefaultState, IdleSwap;  // "" if there is none
  };
  OrderedNameMap<Actor> _actors;
};

}  // namespace Quib
