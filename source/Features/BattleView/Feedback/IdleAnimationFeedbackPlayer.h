#pragma once

#include <unordered_map>

#include "source/Features/BattleView/Director/StagePart.h"

namespace Quib {

namespace Battle {
struct IdleSwapVadovFlowEvent;
}

// The pose in which a fighter stands while effects last: frozen comes before stunned, both before all others, and of
// these the newest counts. The effects are counted here, because the rules are some turns ahead of what the player
// sees.
class IdleAnimationFeedbackPlayer : public StagePart {
 public:
  using StagePart::StagePart;

  void ChangeIdleAnimation(const std::string& fighterId, const std::string& state, int32_t changeAmount);
  void SwapIdleAnimation(const Battle::IdleSwapVadovFlowEvent& swap);

 private:
  struct StateCount {
    std::string State;
    int32_t Amount;  // the number of effects that ask for it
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
