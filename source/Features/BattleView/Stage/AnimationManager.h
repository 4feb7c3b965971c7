#pragma once

#include "source/Common/Animation/AnimationBuffer.h"
#include "source/Features/BattleView/Director/StagePart.h"
#include "source/Features/BattleView/OrderedNameMap.h"

namespace Quib {

struct ISceneObject;

using AnimationStates = OrderedNameMap<IAnimationBuffer::Clips>;  // by the words that skills have for them

// What everybody on the stage can do, and does when nobody asks him for anything.
class AnimationManager : public StagePart {
 public:
  using StagePart::StagePart;

  void RegisterAnimationStates(const std::string& sceneObjectId, AnimationStates animationStates);
  const IAnimationBuffer::Clips* GetAnimation(const std::string& sceneObjectId, const std::string& state) const;

  // What he does now when he is told so. Null: he can't.
  const IAnimationBuffer::Clips* ChooseAnimation(const std::string& sceneObjectId, const std::string& state) const;

  // With `needToWait` the view is busy until the end. What an object can't do it leaves.
  void PlayAnimation(const ISceneObject& sceneObject, const std::string& state, bool useBlend, bool needToWait);
  void PlayAnimation(const std::string& sceneObjectId, const std::string& state, bool useBlend, bool needToWait);

  void SetDefaultAnim(const std::string& sceneObjectId, const std::string& defaultState);
  void SetLastIdleSwappedAnimation(const std::string& sceneObjectId, const std::string& idleAnimation);
  void ResetToDefault();

 private:
  struct Actor {
    AnimationStates States;
    std::string DefaultState, IdleSwap;  // "": none
  };
  OrderedNameMap<Actor> _actors;
};

}  // namespace Quib
