#pragma once

#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Skills/VadovContext.h"

namespace Quib::Battle {

struct ConditionEvaluation;

// Runs one trigger of a skill: its moment, its condition, then its effects as often as the condition says.
class TriggerHandler {
 public:
  // Passives that answer each other inside an effect nest; too deep is an error of the skill.
  void RunTrigger(const Trigger& trigger, EActivationMoment moment, VadovSkillContext& skillContext,
                  VadovCharacter& perpetrator);
  // Whether a trigger, or all those of a skill, still wait for their occasion. Then this has left the previous targets
  // that asking them would have left.
  static bool PassOver(const Occasions& when, EActivationMoment moment, const VadovContext& context,
                       VadovCharacter& perpetrator) {
    const Occasion& occasion = when[moment];
    const bool isTurn = !occasion.IsOwnTurn || context.VadovModel.TurnOwner == &perpetrator;
    if (isTurn && occasion.HasCome(context.CurrentKinds())) return false;
    context.VadovModel.Validator().PassTargets(occasion.LooksUp, perpetrator);
    return true;
  }

 private:
  static void RunEffects(const Trigger& trigger, const ConditionEvaluation& evaluation, VadovSkillContext& skillContext,
                         VadovCharacter& perpetrator);
  // Leaves at most `repeatCount` of the trigger's effects on each target, and in the list only who may get one more.
  static void RemoveEffects(const Trigger& trigger, VadovContext& skillContext, VadovCharacter& perpetrator,
                            CharacterList& targetList, const BaseEffect& baseEffect, int32_t repeatCount);

  static constexpr int32_t _maxDepth = 64;
  int32_t _depth = 0;
};

}  // namespace Quib::Battle
