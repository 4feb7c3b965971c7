#include "source/Battle/Skills/Condition.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Skills/VadovContext.h"

namespace Quib::Battle {

static ConditionEvaluation EvaluateConstant(bool pass, const VadovContext& context) {
  ConditionEvaluation evaluation{.HasPassed = pass, .RepeatCount = 1};
  if (pass) evaluation.XTargets = evaluation.ZTargets = context.VadovModel.AllFighters();
  return evaluation;
}

static ConditionEvaluation EvaluateChance(CustomFloat chance, VadovContext& context) {
  CustomFloat drawn = context.VadovModel.Validator().GetRandomFloat();  // draws even if the result is certain
  return EvaluateConstant(chance >= CustomFloat::One || drawn < chance, context);
}

static ConditionEvaluation EvaluateCountTag(const Condition& condition, EActivationMoment moment, VadovContext& context,
                                            VadovCharacter& perpetrator) {
  if (moment == condition.MomentToNotActivate) return {};
  ConditionEvaluation evaluation{.IsMaxRepeat = condition.IsMaxCount, .ZTargets = context.VadovModel.AllFighters()};
  for (const VadovCharacter* target : context.VadovModel.Validator().GetTargets(condition.Target, perpetrator)) {
    int32_t count = target->IsKnockedOut() ? 0 : target->Tags.GetTagCount(condition.Tag);
    if (count == 0) continue;
    evaluation.XTargets.Add(target->Index);
    evaluation.RepeatCount += count;
  }
  evaluation.HasPassed = evaluation.RepeatCount > 0;
  return evaluation;
}

// All parts have to pass. The parts after a failed one aren't evaluated, so they draw no random numbers. The result
// contains the fighters of the selected part, or those that are in all parts. RepeatCount is the lowest one of the
// parts that count tags. Without such a part, it is the number of fighters that are in all parts with the cardinality
// Each, or 1 if there is no such part either.
static ConditionEvaluation EvaluateComposed(const Condition& condition, EActivationMoment moment, VadovContext& context,
                                            VadovCharacter& perpetrator) {
  const CharacterSet allFighters = context.VadovModel.AllFighters();
  const bool isSelected = condition.SelectedTargetIndex != -1;
  ConditionEvaluation result{.XTargets = allFighters, .ZTargets = allFighters};
  std::optional<int32_t> leastTags;
  std::optional<CharacterSet> common;
  for (const Condition& part : condition.Parts) {
    const ConditionEvaluation evaluation = part.Evaluate(moment, context, perpetrator);
    if (!evaluation.HasPassed) return {};
    if (part.Is == Condition::Form::CountTag) {
      leastTags = std::min(leastTags.value_or(evaluation.RepeatCount), evaluation.RepeatCount);
    } else if (part.Cardinality == ETargetCardinality::Each) {
      common = common.value_or(allFighters);
      *common &= evaluation.XTargets;
    }
    if (isSelected && &part != &condition.Parts[size_t(condition.SelectedTargetIndex)]) continue;
    result.XTargets &= evaluation.XTargets;
    result.ZTargets &= evaluation.ZTargets;
    result.OverwritesConditionalTargets |= evaluation.OverwritesConditionalTargets;
  }
  result.HasPassed = !condition.Parts.empty() && (isSelected || !result.XTargets.empty());
  result.RepeatCount = leastTags ? *leastTags : common ? int32_t(common->size()) : 1;
  return result;
}

// Returns whether a built condition passes. If so, x and z contain the fighters that it is about.
static bool NarrowBoth(const Condition& condition, EActivationMoment moment, const VadovContext& context,
                       VadovCharacter& self, CharacterSet& x, CharacterSet& z) {
  if (condition.Moments != 0 && (condition.Moments & MomentBit(moment)) == 0) return false;
  VadovModel& model = context.VadovModel;
  x = z = model.AllFighters();
  for (const CharacterConstraint& constraint : condition.X) constraint.Constrain(self, model, x);
  for (const CharacterConstraint& constraint : condition.Z) constraint.Constrain(self, model, z);
  for (const OutcomeConstraint& constraint : condition.XOutcomes) constraint.Constrain(context.CurrentOutcomes(), x, z);
  for (const OutcomeConstraint& constraint : condition.ZOutcomes) constraint.Constrain(context.CurrentOutcomes(), z, x);
  if (condition.Cardinality != ETargetCardinality::All) return !x.empty() && !z.empty();
  // Compares only the number of fighters, not who they are.
  return x.size() >= model.Validator().GetTargetSet(condition.Target, self).size() && !x.empty();
}

ConditionEvaluation Condition::Evaluate(EActivationMoment moment, VadovContext& context,
                                        VadovCharacter& perpetrator) const {
  switch (Is) {
    case Form::Constant:
      return EvaluateConstant(Pass, context);
    case Form::Chance:
      return EvaluateChance(Chance, context);
    case Form::CountTag:
      return EvaluateCountTag(*this, moment, context, perpetrator);
    case Form::Composed:
      return EvaluateComposed(*this, moment, context, perpetrator);
    case Form::Built:
      break;
  }
  ConditionEvaluation evaluation{.OverwritesConditionalTargets = true};
  evaluation.HasPassed = NarrowBoth(*this, moment, context, perpetrator, evaluation.XTargets, evaluation.ZTargets);
  evaluation.RepeatCount = Cardinality == ETargetCardinality::Each ? int32_t(evaluation.XTargets.size()) : 1;
  return evaluation;
}

Condition ConstantCondition(bool pass) { return {.Is = Condition::Form::Constant, .Pass = pass}; }
Condition ChanceCondition(CustomFloat chance) { return {.Is = Condition::Form::Chance, .Chance = chance}; }

Condition CountTagCondition(ETargetType targetType, std::string_view tag, EActivationMoment momentToNotActivate,
                            bool maxCount) {
  return {.Is = Condition::Form::CountTag,
          .Target = targetType,
          .Cardinality = SkillSystemEnumerations::GetTargetTypeCardinality(targetType),
          .Tag = Tag(tag),
          .MomentToNotActivate = momentToNotActivate,
          .IsMaxCount = maxCount};
}

Condition ComposedCondition(std::vector<Condition> conditions, int32_t selectedTargetIndex) {
  Condition composed{.Is = Condition::Form::Composed, .SelectedTargetIndex = selectedTargetIndex};
  if (conditions.empty()) return composed;
  const Condition& first = conditions.front();
  if (first.Cardinality == ETargetCardinality::Each) {
    composed.Cardinality = ETargetCardinality::Each;
  } else if (selectedTargetIndex != -1) {
    composed.Cardinality = conditions.at(size_t(selectedTargetIndex)).Cardinality;
  }
  composed.Parts = std::move(conditions);
  return composed;
}

// Returns null for None, and for an invalid value, which is logged.
template <class List>
static List* Choose(EConstraintTarget set, List& ofX, List& ofZ) {
  if (set == EConstraintTarget::X) return &ofX;
  if (set == EConstraintTarget::Z) return &ofZ;
  if (set != EConstraintTarget::None) Engine::Log::Error("Wrong constraint set usage: " + std::to_string(int32_t(set)));
  return nullptr;
}
ConditionBuilder& ConditionBuilder::AddConstraint(EConstraintTarget set, CharacterConstraint constraint) {
  if (auto* list = Choose(set, _condition.X, _condition.Z)) list->push_back(std::move(constraint));
  return *this;
}
ConditionBuilder& ConditionBuilder::AddConstraint(EConstraintTarget set, OutcomeConstraint constraint) {
  if (auto* list = Choose(set, _condition.XOutcomes, _condition.ZOutcomes)) list->push_back(constraint);
  return *this;
}
ConditionBuilder& ConditionBuilder::AddMomentConstraint(EActivationMoment activationMoment) {
  _condition.Moments |= MomentBit(activationMoment);
  return *this;
}

Condition ConditionBuilder::Build(ETargetType conditionTargetType) const {
  Condition condition = _condition;
  condition.Is = Condition::Form::Built;
  condition.Target = conditionTargetType;
  condition.Cardinality = SkillSystemEnumerations::GetTargetTypeCardinality(conditionTargetType);
  return condition;
}

}  // namespace Quib::Battle
