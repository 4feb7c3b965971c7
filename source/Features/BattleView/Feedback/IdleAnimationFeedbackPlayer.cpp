#include "source/Features/BattleView/Feedback/IdleAnimationFeedbackPlayer.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "source/Battle/Flow/FlowEvents.h"
#include "source/Battle/Model/VadovCharacter.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/Director/VadovViewConstants.h"
#include "source/Features/BattleView/Stage/AnimationManager.h"

namespace Quib {

static auto Named(const std::string& state) {
  return [&state](const auto& count) { return Engine::CompareText(count.State, state, true) == 0; };
}

void IdleAnimationFeedbackPlayer::ChangeIdleAnimation(const std::string& fighterId, const std::string& state,
                                                      int32_t changeAmount) {
  Fighter& fighter = _fighters[fighterId];
  auto& states = fighter.States;
  const auto found = std::ranges::find_if(states, Named(state));
  if (found != states.end()) {
    found->Amount += changeAmount;
    if (changeAmount > 0) {
      std::rotate(found, found + 1, states.end());
    } else if (found->Amount <= 0) {
      states.erase(found);
    }
  } else if (changeAmount > 0) {
    states.push_back({state, changeAmount});
  }
  Stand(fighterId, fighter);
}

void IdleAnimationFeedbackPlayer::SwapIdleAnimation(const Battle::IdleSwapVadovFlowEvent& swap) {
  if (swap.IdleAnimationName.empty()) return;
  const std::string& id = swap.Target->UniqueId;
  Fighter& fighter = _fighters[id];
  const auto found = std::ranges::find(fighter.Swaps, swap.IdleAnimationName);
  const bool isOver = swap.EffectEvent == Battle::EActiveEffectEvent::Remove;
  if (isOver && found != fighter.Swaps.end()) fighter.Swaps.erase(found);
  if (swap.EffectEvent == Battle::EActiveEffectEvent::Apply) fighter.Swaps.push_back(swap.IdleAnimationName);
  Stand(id, fighter);
}

std::string IdleAnimationFeedbackPlayer::ChooseState(const Fighter& fighter) {
  for (const std::string state : {VadovViewConstants::AnimStateFrozen, VadovViewConstants::AnimStateStun}) {
    if (std::ranges::any_of(fighter.States, Named(state))) return state;
  }
  if (!fighter.States.empty()) return fighter.States.back().State;
  return fighter.Swaps.empty() ? VadovViewConstants::AnimStateIdle : fighter.Swaps.back();
}

void IdleAnimationFeedbackPlayer::Stand(const std::string& fighterId, const Fighter& fighter) const {
  const std::string state = ChooseState(fighter);
  _view.Animations->SetDefaultAnim(fighterId, state);
  // Replaces "idle" and its variants in clips, until the fighter stands normally again.
  _view.Animations->SetLastIdleSwappedAnimation(fighterId, state == VadovViewConstants::AnimStateIdle ? "" : state);
  _view.Animations->PlayAnimation(fighterId, state, /*useBlend=*/true, /*needToWait=*/false);
}

}  // namespace Quib
