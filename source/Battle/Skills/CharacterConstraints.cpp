#include <algorithm>

#include "source/Battle/Common/ReadInteger.h"
#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Skills/Constraints.h"

namespace Quib::Battle {

using Form = CharacterConstraint::Form;

// A tag that nobody must have or lack is written "none" or left out.
static Tag GetTag(std::string_view tag) {
  tag = TrimBlanks(tag);
  return Engine::SameText()(tag, "none") ? Tag() : Tag(tag);
}

static bool HasTag(Tag tag, const VadovCharacter& self, const VadovCharacter& candidate) {
  return tag == TagManager::NemesisTag ? candidate.Tags.HasAnyTag(self.NemesisTags) : candidate.Tags.HasTag(tag);
}

// Who dies in the action that is being played still counts as alive in it.
static bool LacksTag(Tag tag, const VadovCharacter& self, const VadovCharacter& candidate) {
  return (candidate.HasDiedJustNow && tag == TagManager::KnockedOutTag) || !HasTag(tag, self, candidate);
}

static CustomFloat GetComparedValue(const CharacterConstraint& constraint, const VadovCharacter& character) {
  return constraint.Is == Form::CompareTag ? CustomFloat(character.Tags.GetTagCount(constraint.Tag))
                                           : constraint.Stat.Evaluate(character);
}

static bool HoldsInComparison(const CharacterConstraint& constraint, VadovCharacter& self, VadovModel& model,
                              const VadovCharacter& candidate) {
  CustomFloat value = GetComparedValue(constraint, candidate);
  CharacterList others;
  model.Validator().GetTargets(constraint.Target, self, others);
  auto isBeaten = [&](VadovCharacter* each) {
    const VadovCharacter& other = CheckTarget(each);
    return !other.IsKnockedOut() && Compare(value, constraint.Comparison, GetComparedValue(constraint, other));
  };
  bool mustBeatAll = SkillSystemEnumerations::GetTargetTypeCardinality(constraint.Target) == ETargetCardinality::All;
  return mustBeatAll ? std::ranges::all_of(others, isBeaten) : std::ranges::any_of(others, isBeaten);
}

bool CharacterConstraint::IsPlain() const {
  auto isReadable = [](const ValueParameter& value) {
    return !value.Stat || *value.Stat == ECharacterStat::CurrentHealth;
  };
  switch (Is) {
    case Form::Logical:
      return Logic.Is != LogicalParameter::Form::Composite && isReadable(Logic.Left) && isReadable(Logic.Right);
    case Form::TargetType:
      return VadovValidator::IsFixed(Target);
    case Form::CompareTag:
      return Target == ETargetType::None;
    case Form::CompareStat:
      return false;
    default:
      return true;
  }
}

// Asked many times a turn.
[[gnu::always_inline]] inline bool CharacterConstraint::Allows(const VadovCharacter& self, VadovModel& model,
                                                               const VadovCharacter& candidate) const {
  switch (Is) {
    case Form::Logical:
      return Logic.Evaluate(candidate);
    case Form::Team:
      return candidate.Team == Team;
    case Form::Region:
      return candidate.RegionId == model.RegionId;
    case Form::HasTag:
      return Tag.IsEmpty() || HasTag(Tag, self, candidate);
    case Form::LacksTag:
      return Tag.IsEmpty() || LacksTag(Tag, self, candidate);
    case Form::TargetType:
      return model.Validator().IsTarget(Target, self, candidate);
    case Form::TurnOwner:
      return &candidate == model.TurnOwner;
    case Form::CompareTag:
    case Form::CompareStat:
      return Compare(GetComparedValue(*this, candidate), Comparison, Value);
  }
  return false;
}

bool CharacterConstraint::AllowAll(const std::vector<CharacterConstraint>& constraints, VadovModel& model,
                                   const VadovCharacter& self, const VadovCharacter& candidate) {
  for (const CharacterConstraint& constraint : constraints) {
    if (!constraint.Allows(self, model, candidate)) return false;
  }
  return true;
}

void CharacterConstraint::Constrain(VadovCharacter& self, VadovModel& model, CharacterList& characters) const {
  if (Is == Form::TargetType ? VadovValidator::IsFixed(Target) : Target == ETargetType::None) {
    model.Validator().PassTargets(Target, self);
    characters.RemoveIf([&](const VadovCharacter* candidate) { return !Allows(self, model, *candidate); });
  } else if (Is == Form::TargetType) {
    CharacterList targets;
    model.Validator().GetTargets(Target, self, targets);
    characters.RemoveIf([&](const VadovCharacter* candidate) { return std::ranges::count(targets, candidate) == 0; });
  } else {
    for (size_t i = characters.size(); i-- > 0;) {  // from the last one: comparisons may draw
      if (!HoldsInComparison(*this, self, model, *characters[i])) characters.erase(characters.begin() + i);
    }
  }
}

CharacterConstraint LogicalConstraint(LogicalParameter logicalParameter) {
  return {.Is = Form::Logical, .Logic = std::move(logicalParameter)};
}
CharacterConstraint VadovTeamConstraint(EVadovTeam team) { return {.Is = Form::Team, .Team = team}; }
CharacterConstraint BattleRegionConstraint() { return {.Is = Form::Region}; }
CharacterConstraint HasTagConstraint(std::string_view tag) { return {.Is = Form::HasTag, .Tag = GetTag(tag)}; }
CharacterConstraint DoesNotHaveTagConstraint(std::string_view tag) {
  return {.Is = Form::LacksTag, .Tag = GetTag(tag)};
}
CharacterConstraint TargetTypeConstraint(ETargetType targetType) {
  return {.Is = Form::TargetType, .Target = targetType};
}
CharacterConstraint TurnOwnerConstraint() { return {.Is = Form::TurnOwner}; }
CharacterConstraint TagComparerConstraint(std::string_view tag, CustomFloat value,
                                          EComparisonOperator compareOperation) {
  return {.Is = Form::CompareTag, .Comparison = compareOperation, .Tag = GetTag(tag), .Value = value};
}
CharacterConstraint TagComparerConstraint(std::string_view tag, ETargetType comparedTargetType,
                                          EComparisonOperator compareOperation) {
  return {.Is = Form::CompareTag, .Target = comparedTargetType, .Comparison = compareOperation, .Tag = GetTag(tag)};
}
CharacterConstraint StatComparerConstraint(ValueParameter stat, ETargetType comparedTargetType,
                                           EComparisonOperator compareOperation) {
  return {.Is = Form::CompareStat, .Target = comparedTargetType, .Comparison = compareOperation, .Stat = stat};
}

}  // namespace Quib::Battle
