#include "source/Battle/Behaviors/VadovAIBehaviorController.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "source/Battle/DataImport/AIBehavior.h"
#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Skills/VadovContext.h"

namespace Quib::Battle {

void VadovAIBehaviorController::ProcessAIBehavior(VadovCharacter& character) {
  Clear();
  VadovAIBehaviorProxy& proxy = _vadovModel.GetAIBehavior(character.GameItemId());
  ++proxy.Turn;
  if (!character.HasAvailableSkills()) return;
  VadovStateContext context(_vadovModel);
  for (const VadovAICondition& condition : proxy.Behavior->Conditions) {
    ConditionEvaluation evaluation = condition.AICondition.Evaluate(EActivationMoment::None, context, character);
    if (!evaluation.HasPassed) continue;
    if (condition.MustAlwaysExecute || !character.IsStunned()) {
      const VadovAITurnData& turn = condition.GetTurnSkills(proxy.Turn);
      ChooseSkill(turn, character, condition.MustAlwaysExecute, evaluation.XTargets);
    }
    return;
  }
}

static bool IsWait(const VadovAITurnData& turn) {
  return turn.AISkills.size() == 1 && Engine::CompareText(turn.AISkills[0].SkillFamilyName, "None", true) == 0;
}

// Draws a random number for a skill's chance only if the skill could be used.
void VadovAIBehaviorController::ChooseSkill(const VadovAITurnData& turn, const VadovCharacter& character,
                                            bool mustIgnoreSilencedState, CharacterSet xTargets) {
  if (IsWait(turn)) return;
  BattlePooledList<VadovActiveSkill*> available;
  character.GetAvailableSkills(available, mustIgnoreSilencedState);
  VadovValidator& validator = _vadovModel.Validator();
  for (const AISkillData& candidate : turn.AISkills) {
    auto skill = std::ranges::find(available, candidate.SkillFamilyName, &VadovActiveSkill::FamilyName);
    if (skill == available.end() || validator.GetRandomInt(0, 101) > candidate.Probability) continue;
    Context.SkillId = (*skill)->Id;
    if (turn.OverwriteSelectedTargetX) {
      int32_t drawn = validator.GetRandomIndex(int32_t(xTargets.size()));
      xTargets.ForEach([&](int32_t index) {
        if (drawn-- == 0) Context.OverwriteTarget = _vadovModel.AllCharacters[size_t(index)];
      });
    }
    return;
  }
}

}  // namespace Quib::Battle
