#pragma once

#include <unordered_map>

#include "source/Features/BattleView/Director/StagePart.h"

namespace Quib {

namespace Battle {
struct IdleSwapVadovFlowEvent;
}

// The pose of a fighter while effects last. "frozen" has priority over "stunned", and both over all others; of these,
// the newest is used. The effects are counted here, because the rules are some turns ahead of the view.
class IdleAnimationFeedbackPlayer : public StagePart {
 public:
  using StagePart::StagePart;

  void ChangeIdleAnimation(const std::string& fighterId, const std::string& state, int32_t changeAmount);
  void SwapIdleAnimation(const Battle::IdleSwapVadovFlowEvent& swap);

 private:
  struct StateCount {
    std::string State;
    int32_t Amount;  // the number of effects that request it
  };
  struct Fighter {
    std::vector<StateCount> States;  // the newest last
    std::vector<std::string> Swaps;  // replacements for "idle", the newest last
  };
  static std::string ChooseState(const Fighter& fighter);
  void Stand(const std::string& fighterId, const Fighter& fighter) const;

  std::unordered_map<std::string, Fighter> _fighters;
};

}  // namespace Quib
