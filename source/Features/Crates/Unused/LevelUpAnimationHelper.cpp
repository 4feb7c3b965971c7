#include "source/Features/Crates/Unused/LevelUpAnimationHelper.h"

namespace Quib {

DESCRIBE(LevelUpAnimationHelper, Engine::Component, ScreenController, Rewards, Unlocks, NextString, ItemsShow,
         RewardInterval, PlayItem, FinishItem, FinishReward, FinishUnlock);
DESCRIBE(SendMessageOnState, Engine::StateBehaviour, Receiver, Target);
DESCRIBE(AnimatorStateDisabler, Engine::StateBehaviour);
DESCRIBE(ArenaHomeScreenStateController, Engine::StateBehaviour);
DESCRIBE(DeactivateObjectOnState, Engine::Component, DeactivateNow);

// ---- One after the other

void LevelUpAnimationHelper::HandleCreation() {
  if (!ScreenController) ScreenController = Owner().Find<Engine::Animator>();
}

void LevelUpAnimationHelper::PlayItem(int32_t type) {
  if (type != 0 && type != 1) return;
  const Items& items = type == 0 ? Rewards : Unlocks;
  (type == 0 ? AmountOfRewards : AmountOfUnlocks) = int32_t(items.size());
  if (items.empty()) return ScreenController->SetTrigger(NextString);
  StartRoutine(ShowInTurn(items));
}

Engine::Routine LevelUpAnimationHelper::ShowInTurn(Items items) {
  for (const auto& item : items) {
    if (const auto message = item->Behaviour<SendMessageOnState>()) message->Target = Owner();
    item->SetTrigger(ItemsShow);
    co_await Engine::Seconds(RewardInterval);
  }
}

void LevelUpAnimationHelper::FinishItem(int32_t type) {
  if (type != 0 && type != 1) return;
  if (--(type == 0 ? AmountOfRewards : AmountOfUnlocks) <= 0) ScreenController->SetTrigger(NextString);
}

// ---- States

void SendMessageOnState::HandleStateEnter(Engine::Animator&, const Engine::StateInfo&, int32_t) {
  if (Target) Target->Call(Receiver);
}
void AnimatorStateDisabler::HandleStateEnter(Engine::Animator& animator, const Engine::StateInfo&, int32_t) {
  animator.SetEnabled(false);
}
void ArenaHomeScreenStateController::HandleStateEnter(Engine::Animator& animator, const Engine::StateInfo&, int32_t) {
  if (animator.LayerWeights.size() < 2) animator.LayerWeights.resize(2, 1);
  animator.LayerWeights[1] = 0;
}

void DeactivateObjectOnState::HandleSceneStart() {
  const auto animator = Owner().Find<Engine::Animator>();
  const auto message = animator ? animator->Behaviour<SendMessageOnState>() : nullptr;
  if (message) message->Target = Owner();
}

}  // namespace Quib
