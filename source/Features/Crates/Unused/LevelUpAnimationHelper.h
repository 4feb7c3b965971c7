#pragma once

#include <string>
#include <vector>

#include "engine/animation/Animator.h"

namespace Quib {

// Lets rewards, or what is unlocked, come in one after the other. When all items of a kind have ended, the screen's
// animator goes on; without any, at once.
class LevelUpAnimationHelper : public Engine::Component {
 public:
  void HandleCreation() override;
  void PlayItem(int32_t type);  // 0: rewards, 1: unlocks
  void FinishItem(int32_t type);
  void FinishReward() { FinishItem(0); }  // the items' own clips say so
  void FinishUnlock() { FinishItem(1); }

 private:
  using Items = std::vector<Engine::Ref<Engine::Animator>>;
  Engine::Routine ShowInTurn(Items items);

  Engine::Ref<Engine::Animator> ScreenController;  // none: that of the object
  Items Rewards, Unlocks;
  std::string NextString, ItemsShow;  // triggers: of the screen, and of its items
  float RewardInterval = 0;           // seconds between two items
  int32_t AmountOfRewards = 0, AmountOfUnlocks = 0;
  DESCRIBED(LevelUpAnimationHelper)
};

// ---- On states of a controller

// Calls an operation of all components of an object that have it.
class SendMessageOnState : public Engine::StateBehaviour {
 public:
  std::string Receiver;  // the operation's name
  Engine::Ref<Engine::SceneObject> Target;

  void HandleStateEnter(Engine::Animator& animator, const Engine::StateInfo& info, int32_t layer) override;
  DESCRIBED(SendMessageOnState)
};
class AnimatorStateDisabler : public Engine::StateBehaviour {  // switches the animator off
 public:
  void HandleStateEnter(Engine::Animator& animator, const Engine::StateInfo& info, int32_t layer) override;
  DESCRIBED(AnimatorStateDisabler)
};
class ArenaHomeScreenStateController : public Engine::StateBehaviour {  // only the animator's first layer counts
 public:
  void HandleStateEnter(Engine::Animator& animator, const Engine::StateInfo& info, int32_t layer) override;
  DESCRIBED(ArenaHomeScreenStateController)
};

// Switches its own object off when the animator on it sends "DeactivateNow".
class DeactivateObjectOnState : public Engine::Component {
 public:
  void HandleSceneStart() override;
  void DeactivateNow() { Owner().SetActive(false); }
  DESCRIBED(DeactivateObjectOnState)
};

}  // namespace Quib
