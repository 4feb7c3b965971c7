#pragma once

#include "source/Battle/Skills/Outcomes.h"
#include "source/Features/BattleView/Animation/SkillManager.h"
#include "source/Features/BattleView/Director/StagePart.h"

namespace Quib {

// What attacker and defenders of a skill do when it lands, or doesn't.
class ReactionManager : public StagePart {
 public:
  using StagePart::StagePart;

  void ResetReactions();
  void SetReactions(Battle::OutcomeView outcomes);
  void ExecuteAttackerReaction();
  void ExecuteDefendersReactions();
};

}  // namespace Quib
