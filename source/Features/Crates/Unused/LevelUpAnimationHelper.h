#pragma once

#include <string>
#include <vector>

#include "engine/animation/Animator.h"

namespace Quib {

// Shows rewards, or unlocked features, one after the other. When all items of a kind have ended, the screen's animator
// continues; without items it does so at once.
class LevelUpAnimationHelper : public Engine::Component {
 public:
  void HandleCreation() override;
  void PlayItem(int32_t type);  // 0: rewards, 1: unlocks
  void FinishItem(int32_t type);
  void FinishReward() { FinishItem(0); }  // called by the items' own clips, as the next one
  void FinishUnlock() { FinishItem(1); }

 private:
  using Items = std::vector<Engine::Ref<Engine::Animator>>;
  Engine::Routine ShowInTurn(Items items);

  Engine::Ref<Engine::Animator> ScreenController;  // none: the animator of this object
  Items Rewards, Unlocks;
  std::string NextString, ItemsShow;  // NextString: a trigger of the screen; ItemsShow: one of the items
  float RewardInterval = 0;           // seconds between two items
  int32_t AmountOfRewards = 0, AmountOfUnlocks = 0;
  DESCRIBED(LevelUpAnimationHelper)
};

// ---- On states of a controller

// Calls the named operation on every component of an object that has it.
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
class ArenaHomeScreenStateController : public Engine::StateBehaviour {  // reacts to the animator's first layer only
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
