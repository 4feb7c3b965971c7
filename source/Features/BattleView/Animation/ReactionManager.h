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
  void ExecuteDefendersReactions();  // without any all are hit

 private:
  void React(const std::string& characterId, ESkillReaction reaction, const ReactionStates& states) const;

  std::vector<std::pair<std::string, ESkillReaction>> _targetsReactions;  // in the order in which they are hit
};

}  // namespace Quib
