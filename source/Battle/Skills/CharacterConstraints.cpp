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
  return (candidate.HasDiedJustNow() && tag == TagManager::KnockedOutTag) || !HasTag(tag, self, candidate);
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

void CharacterConstraint::Narrow(const VadovCharacter& self, const VadovModel& model, CharacterSet& characters) const {
  auto keepIf = [&](auto question) {
    characters.KeepIf([&](int32_t index) { return question(*model.AllCharacters[size_t(index)]); });
  };
  switch (Is) {
    case Form::Logical:
      return keepIf([&](const VadovCharacter& candidate) { return Logic.Evaluate(candidate); });
    case Form::Team:
      return keepIf([&](const VadovCharacter& candidate) { return candidate.Team == Team; });
    case Form::Region:
      return keepIf([&](const VadovCharacter& candidate) { return candidate.RegionId == model.RegionId; });
    case Form::HasTag:
      if (Tag.IsEmpty()) return;
      return keepIf([&](const VadovCharacter& candidate) { return HasTag(Tag, self, candidate); });
    case Form::LacksTag:
      if (Tag.IsEmpty()) return;
      return keepIf([&](const VadovCharacter& candidate) { return LacksTag(Tag, self, candidate); });
    case Form::TurnOwner:
      return keepIf([&](const VadovCharacter& candidate) { return &candidate == model.TurnOwner; });
    case Form::CompareTag:
    case Form::CompareStat:
      return keepIf([&](const VadovCharacter& candidate) {
        return Compare(GetComparedValue(*this, candidate), Comparison, Value);
      });
    case Form::TargetType:
      break;
  }
}

void CharacterConstraint::Constrain(VadovCharacter& self, VadovModel& model, CharacterSet& characters) const {
  if (Is == Form::TargetType) {
    characters &= model.Validator().GetTargetSet(Target, self);
  } else if (Target == ETargetType::None) {
    Narrow(self, model, characters);
  } else {
    characters.KeepFromLast(
        [&](int32_t index) { return HoldsInComparison(*this, self, model, *model.AllCharacters[size_t(index)]); });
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
