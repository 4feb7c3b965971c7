#pragma once

#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Skills/VadovContext.h"

namespace Quib::Battle {

struct ConditionEvaluation;

// Runs one trigger of a skill: checks its moment and its condition, then runs its effects as often as the condition
// says.
class TriggerHandler {
 public:
  // Calls are nested if passives react to each other during an effect. Nesting too deep is an error of the skill.
  void RunTrigger(const Trigger& trigger, EActivationMoment moment, VadovSkillContext& skillContext,
                  VadovCharacter& perpetrator);
  // True if a trigger, or all triggers of a skill, can't fire yet. In that case, this function leaves the previous
  // targets as running them would have.
  static bool SkipIfIdle(const Preconditions& when, EActivationMoment moment, const VadovContext& context,
                         VadovCharacter& perpetrator) {
    const Precondition& precondition = when[moment];
    const bool isTurn = !precondition.IsOwnTurn || context.VadovModel.TurnOwner == &perpetrator;
    if (isTurn && precondition.IsMet(context.CurrentKinds())) return false;
    context.VadovModel.Validator().NoteTargets(precondition.LookedUpTargets, perpetrator);
    return true;
  }

 private:
  static void RunEffects(const Trigger& trigger, const ConditionEvaluation& evaluation, VadovSkillContext& skillContext,
                         VadovCharacter& perpetrator);
  // Removes effects of the trigger until each target has at most `repeatCount` of them. Then the list contains only the
  // targets that may get another one.
  static void RemoveEffects(const Trigger& trigger, VadovContext& skillContext, VadovCharacter& perpetrator,
                            CharacterList& targetList, const BaseEffect& baseEffect, int32_t repeatCount);

  static constexpr int32_t _maxDepth = 64;
  int32_t _depth = 0;
};

}  // namespace Quib::Battle
