#pragma once

#include "source/Battle/Skills/Outcomes.h"
#include "source/Features/BattleView/Animation/SkillManager.h"
#include "source/Features/BattleView/Director/StagePart.h"

namespace Quib {

// The reactions of the attacker and the defenders when a skill hits or misses.
class ReactionManager : public StagePart {
 public:
  using StagePart::StagePart;

  void ResetReactions();
  void SetReactions(Battle::OutcomeView outcomes);
  void ExecuteAttackerReaction();
  void ExecuteDefendersReactions();  // if no outcome is known, every defender is shown as hit

 private:
  void React(const std::string& characterId, ESkillReaction reaction, const ReactionStates& states) const;

  std::vector<std::pair<std::string, ESkillReaction>> _targetsReactions;  // in the order in which they are hit
};

}  // namespace Quib
