#pragma once

#include <unordered_map>

#include "source/Features/BattleView/Director/StagePart.h"

namespace Quib {

namespace Battle {
struct IdleSwapVadovFlowEvent;
}

// How fighters stand while effects last on them: frozen before stunned, both before all others, of these the newest. It
// counts what it is told and never asks the rules, which are some turns ahead of what is seen.
class IdleAnimationFeedbackPlayer : public StagePart {
 public:
  using StagePart::StagePart;

  void ChangeIdleAnimation(const std::string& fighterId, const std::string& state, int32_t changeAmount);
  void SwapIdleAnimation(const Battle::IdleSwapVadovFlowEvent& swap);

 private:
  struct StateCount {
    std::string State;
    int32_t Amount;  // of those who ask for it
  };
  struct Fighter {
    std::vector<StateCount> States;  // the newest last
    std::vector<std::string> Swaps;  // what stands for "idle", the newest last
  };
  static std::string ChooseState(const Fighter& fighter);
  void Stand(const std::string& fighterId, const Fighter& fighter) const;

  std::unordered_map<std::string, Fighter> _fighters;
};

}  // namespace Quib
