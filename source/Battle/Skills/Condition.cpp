#include "source/Battle/Skills/Condition.h"

#include <algorithm>

#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Skills/VadovContext.h"

namespace Quib::Battle {

static void TakeEverybody(const VadovContext& context, CharacterList& characters) {
  const auto& everybody = context.VadovModel.AllCharacters;
  characters.assign(everybody.begin(), everybody.end());
}

static void KeepCommon(CharacterList& characters, const CharacterList& others) {
  characters.RemoveIf([&](VadovCharacter* character) { return std::ranges::count(others, character) == 0; });
}

static ConditionEvaluation EvaluateConstant(bool pass, const VadovContext& context) {
  ConditionEvaluation evaluation{.HasPassed = pass, .RepeatCount = 1};
  if (pass) TakeEverybody(context, evaluation.XTargets);
  if (pass) TakeEverybody(context, evaluation.ZTargets);
  return evaluation;
}

static ConditionEvaluation EvaluateChance(CustomFloat chance, VadovContext& context) {
  CustomFloat drawn = context.VadovModel.Validator().GetRandomFloat();  // also for a certain result
  return EvaluateConstant(chance >= CustomFloat::One || drawn < chance, context);
}

static ConditionEvaluation EvaluateCountTag(const Condition& condition, EActivationMoment moment, VadovContext& context,
                                            VadovCharacter& perpetrator) {
  if (moment == condition.MomentToNotActivate) return {};
  CharacterList targets;
  context.VadovModel.Validator().GetTargets(condition.Target, perpetrator, targets);
  ConditionEvaluation evaluation{.IsMaxRepeat = condition.IsMaxCount};
  TakeEverybody(context, evaluation.ZTargets);
  for (VadovCharacter* each : targets) {
    VadovCharacter& target = CheckTarget(each);
    int32_t count = target.IsKnockedOut() ? 0 : target.Tags.GetTagCount(condition.Tag);
    if (count == 0) continue;
    evaluation.XTargets.push_back(&target);
    evaluation.RepeatCount += count;
  }
  evaluation.HasPassed = evaluation.RepeatCount > 0;
  return evaluation;
}

// The least of the counted tags; without one as many as all parts that speak of each have in common.
static int32_t GetRepeatCount(const std::vector<Condition>& parts,
                              const std::vector<ConditionEvaluation>& evaluations) {
  std::optional<int32_t> leastTags;
  std::optional<CharacterList> common;
  for (size_t i = 0; i < parts.size(); ++i) {
    if (parts[i].Is == Condition::Form::CountTag) {
      leastTags = std::min(leastTags.value_or(evaluations[i].RepeatCount), evaluations[i].RepeatCount);
    } else if (!leastTags && parts[i].TargetTypeCardinality() == ETargetCardinality::Each) {
      const CharacterList& targets = evaluations[i].XTargets;
      if (common) {
        KeepCommon(*common, targets);
      } else {
        common.emplace().assign(targets.begin(), targets.end());
      }
    }
  }
  if (leastTags) return *leastTags;
  return common ? int32_t(common->size()) : 1;
}

// What stands behind a part that fails is not asked any more, so it doesn't draw either.
static ConditionEvaluation EvaluateComposed(const Condition& condition, EActivationMoment moment, VadovContext& context,
                                            VadovCharacter& perpetrator) {
  if (condition.Parts.empty()) return {};
  std::vector<ConditionEvaluation> evaluations;
  evaluations.reserve(condition.Parts.size());
  bool overwritesTargets = false;
  for (const Condition& part : condition.Parts) {
    evaluations.push_back(part.Evaluate(moment, context, perpetrator));
    if (!evaluations.back().HasPassed) return {};
    overwritesTargets |= evaluations.back().OverwritesConditionalTargets;
  }
  int32_t repeatCount = GetRepeatCount(condition.Parts, evaluations);
  bool isSelected = condition.SelectedTargetIndex != -1;
  ConditionEvaluation result = std::move(evaluations.at(isSelected ? size_t(condition.SelectedTargetIndex) : 0));
  result.RepeatCount = repeatCount;
  result.IsMaxRepeat = false;
  if (isSelected) return result;
  result.OverwritesConditionalTargets = overwritesTargets;
  for (size_t i = 1; i < evaluations.size(); ++i) {
    KeepCommon(result.XTargets, evaluations[i].XTargets);
    KeepCommon(result.ZTargets, evaluations[i].ZTargets);
  }
  return result.XTargets.empty() ? ConditionEvaluation() : std::move(result);
}

static ConditionEvaluation EvaluateBuilt(const Condition& condition, EActivationMoment moment, VadovContext& context,
                                         VadovCharacter& perpetrator) {
  ConditionEvaluation evaluation;
  if (condition.Moments != 0 && (condition.Moments & MomentBit(moment)) == 0) return evaluation;
  VadovModel& model = context.VadovModel;
  CharacterList &x = evaluation.XTargets, &z = evaluation.ZTargets;
  TakeEverybody(context, x);
  TakeEverybody(context, z);
  for (const CharacterConstraint& constraint : condition.X) constraint.Constrain(perpetrator, model, x);
  for (const CharacterConstraint& constraint : condition.Z) constraint.Constrain(perpetrator, model, z);
  for (const OutcomeConstraint& constraint : condition.XOutcomes) constraint.Constrain(context.CurrentOutcomes(), x, z);
  for (const OutcomeConstraint& constraint : condition.ZOutcomes) constraint.Constrain(context.CurrentOutcomes(), z, x);

  ETargetCardinality cardinality = condition.TargetTypeCardinality();
  if (cardinality == ETargetCardinality::All) {  // as many as there are, not the same ones
    CharacterList targets;
    model.Validator().GetTargets(condition.Target, perpetrator, targets);
    evaluation.HasPassed = !x.empty() && x.size() >= targets.size();
  } else {
    evaluation.HasPassed = !x.empty() && !z.empty();
  }
  evaluation.RepeatCount = cardinality == ETargetCardinality::Each ? int32_t(x.size()) : 1;
  evaluation.OverwritesConditionalTargets = true;
  return evaluation;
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
      return EvaluateBuilt(*this, moment, context, perpetrator);
  }
  return {};
}

// As many fighters as the subject names, not the same ones; of one that names no group somebody for X, and for Z.
static bool IsEnoughLeft(const Condition& condition, VadovModel& model, const VadovCharacter& self) {
  auto isX = [&](const VadovCharacter* one) { return CharacterConstraint::AllowAll(condition.X, model, self, *one); };
  auto isZ = [&](const VadovCharacter* one) { return CharacterConstraint::AllowAll(condition.Z, model, self, *one); };
  auto isMeant = [&](const VadovCharacter* one) { return model.Validator().IsTarget(condition.Target, self, *one); };
  const auto& everybody = model.AllCharacters;
  if (condition.TargetTypeCardinality() == ETargetCardinality::All) {
    auto left = std::ranges::count_if(everybody, isX);
    return left > 0 && left >= std::ranges::count_if(everybody, isMeant);
  }
  bool isAboutSelf = !condition.X.empty() && condition.X.front().Is == CharacterConstraint::Form::TargetType &&
                     condition.X.front().Target == ETargetType::Self;
  bool isAnyX = isAboutSelf ? isX(&self) : std::ranges::any_of(everybody, isX);
  return isAnyX && (condition.Z.empty() || std::ranges::any_of(everybody, isZ));
}

// Whether an outcome between two fighters that can be X and Z is what the condition waits for; of a threshold, whether
// one of them has passed it.
static bool HasHappened(const Condition& condition, const VadovContext& context, const VadovCharacter& self) {
  bool isAboutX = !condition.XOutcomes.empty();
  const OutcomeConstraint& constraint = isAboutX ? condition.XOutcomes.front() : condition.ZOutcomes.front();
  const auto& first = isAboutX ? condition.X : condition.Z;
  const auto& second = isAboutX ? condition.Z : condition.X;
  VadovModel& model = context.VadovModel;
  if (constraint.NarrowsOne()) {
    auto isFirst = [&](const VadovCharacter* one) { return CharacterConstraint::AllowAll(first, model, self, *one); };
    auto isSecond = [&](const VadovCharacter* one) { return CharacterConstraint::AllowAll(second, model, self, *one); };
    return std::ranges::any_of(constraint.GetCrossed(context.CurrentOutcomes()), isFirst) &&
           std::ranges::any_of(model.AllCharacters, isSecond);
  }
  return std::ranges::any_of(context.CurrentOutcomes(), [&](const BaseEffectOutcome* outcome) {
    return constraint.Matches(*outcome) &&
           CharacterConstraint::AllowAll(first, model, self, OutcomeConstraint::GetRole(*outcome, constraint.X)) &&
           CharacterConstraint::AllowAll(second, model, self, OutcomeConstraint::GetRole(*outcome, constraint.Z));
  });
}

// Parts that pass must also have a fighter in common, unless one of them is selected. Whom outcomes leave is not known
// here.
static std::optional<bool> ForeseeComposed(const Condition& condition, EActivationMoment moment, VadovContext& context,
                                           VadovCharacter& self) {
  if (condition.Parts.empty()) return false;
  bool hasOutcomes = false;
  for (const Condition& part : condition.Parts) {
    std::optional<bool> passes = part.Foresee(moment, context, self);
    if (passes != true) return passes;
    hasOutcomes |= !part.XOutcomes.empty() || !part.ZOutcomes.empty() || part.Is == Condition::Form::Composed;
  }
  if (condition.SelectedTargetIndex != -1) return true;
  if (hasOutcomes) return std::nullopt;
  return std::ranges::any_of(context.VadovModel.AllCharacters, [&](const VadovCharacter* one) {
    return std::ranges::all_of(condition.Parts, [&](const Condition& part) {
      return CharacterConstraint::AllowAll(part.X, context.VadovModel, self, *one);
    });
  });
}

std::optional<bool> Condition::Foresee(EActivationMoment moment, VadovContext& context,
                                       VadovCharacter& perpetrator) const {
  if (Is == Form::Constant) return Pass;
  if (Is == Form::Composed) return ForeseeComposed(*this, moment, context, perpetrator);
  if (!IsPlain) return std::nullopt;
  if (Moments != 0 && (Moments & MomentBit(moment)) == 0) return false;
  context.VadovModel.Validator().PassTargets(LooksUp, perpetrator);
  return XOutcomes.empty() && ZOutcomes.empty() ? IsEnoughLeft(*this, context.VadovModel, perpetrator)
                                                : HasHappened(*this, context, perpetrator);
}

// Of a composed condition the selected part's, unless the first speaks of each.
ETargetCardinality Condition::TargetTypeCardinality() const {
  if (Is != Form::Composed) return SkillSystemEnumerations::GetTargetTypeCardinality(Target);
  if (!Parts.empty() && Parts.front().TargetTypeCardinality() == ETargetCardinality::Each) {
    return ETargetCardinality::Each;
  }
  return SelectedTargetIndex == -1 ? ETargetCardinality::One
                                   : Parts.at(size_t(SelectedTargetIndex)).TargetTypeCardinality();
}

Condition ConstantCondition(bool pass) { return {.Is = Condition::Form::Constant, .Pass = pass}; }
Condition ChanceCondition(CustomFloat chance) { return {.Is = Condition::Form::Chance, .Chance = chance}; }

Condition CountTagCondition(ETargetType targetType, std::string_view tag, EActivationMoment momentToNotActivate,
                            bool maxCount) {
  return {.Is = Condition::Form::CountTag,
          .Target = targetType,
          .Tag = Tag(tag),
          .MomentToNotActivate = momentToNotActivate,
          .IsMaxCount = maxCount};
}

Condition ComposedCondition(std::vector<Condition> conditions, int32_t selectedTargetIndex) {
  return {.Is = Condition::Form::Composed, .Parts = std::move(conditions), .SelectedTargetIndex = selectedTargetIndex};
}

ConditionBuilder& ConditionBuilder::AddXConstraint(CharacterConstraint constraint) {
  _condition.X.push_back(std::move(constraint));
  return *this;
}
ConditionBuilder& ConditionBuilder::AddXConstraint(OutcomeConstraint constraint) {
  _condition.XOutcomes.push_back(constraint);
  return *this;
}
ConditionBuilder& ConditionBuilder::AddXConstraint(LogicalParameter logicalParameter) {
  return AddXConstraint(LogicalConstraint(std::move(logicalParameter)));
}
ConditionBuilder& ConditionBuilder::AddXConstraint(ETargetType targetType) {
  return AddXConstraint(TargetTypeConstraint(targetType));
}
ConditionBuilder& ConditionBuilder::AddXConstraint(EVadovTeam team) {
  return AddXConstraint(VadovTeamConstraint(team));
}
ConditionBuilder& ConditionBuilder::AddZConstraint(CharacterConstraint constraint) {
  _condition.Z.push_back(std::move(constraint));
  return *this;
}
ConditionBuilder& ConditionBuilder::AddZConstraint(OutcomeConstraint constraint) {
  _condition.ZOutcomes.push_back(constraint);
  return *this;
}
ConditionBuilder& ConditionBuilder::AddZConstraint(LogicalParameter logicalParameter) {
  return AddZConstraint(LogicalConstraint(std::move(logicalParameter)));
}
ConditionBuilder& ConditionBuilder::AddZConstraint(ETargetType targetType) {
  return AddZConstraint(TargetTypeConstraint(targetType));
}
ConditionBuilder& ConditionBuilder::AddZConstraint(EVadovTeam team) {
  return AddZConstraint(VadovTeamConstraint(team));
}
ConditionBuilder& ConditionBuilder::AddMomentConstraint(EActivationMoment activationMoment) {
  _condition.Moments |= MomentBit(activationMoment);
  return *this;
}

Condition ConditionBuilder::Build(ETargetType conditionTargetType) const {
  Condition condition = _condition;
  condition.Is = Condition::Form::Built;
  condition.Target = conditionTargetType;
  size_t outcomes = condition.XOutcomes.size() + condition.ZOutcomes.size();
  condition.IsPlain = outcomes <= 1;
  for (const auto* constraints : {&condition.X, &condition.Z}) {
    for (const CharacterConstraint& constraint : *constraints) {
      condition.IsPlain &= constraint.IsPlain();
      if (constraint.Is == CharacterConstraint::Form::TargetType) condition.LooksUp = constraint.Target;
    }
  }
  if (condition.TargetTypeCardinality() == ETargetCardinality::All) {
    condition.IsPlain &= outcomes == 0 && VadovValidator::IsFixed(conditionTargetType);
    condition.LooksUp = conditionTargetType;
  }
  return condition;
}

}  // namespace Quib::Battle
