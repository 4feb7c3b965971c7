#include <algorithm>

#include "source/Battle/Common/ReadInteger.h"
#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Skills/Constraints.h"

namespace Quib::Battle {

using Form = CharacterConstraint::Form;

// Returns the empty tag for "none" and "", which mean that no tag is required or forbidden.
static Tag GetTag(std::string_view tag) {
  tag = TrimBlanks(tag);
  return Engine::EqualIgnoringCase()(tag, "none") ? Tag() : Tag(tag);
}

static bool HasTag(Tag tag, const VadovCharacter& self, const VadovCharacter& candidate) {
  return tag == TagManager::NemesisTag ? candidate.Tags.HasAnyTag(self.NemesisTags) : candidate.Tags.HasTag(tag);
}

// A fighter who dies in the current action still counts as alive during that action.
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
  const CharacterList others = model.Validator().GetTargets(constraint.Target, self);
  auto isBeaten = [&](const VadovCharacter* other) {
    return !other->IsKnockedOut() && Compare(value, constraint.Comparison, GetComparedValue(constraint, *other));
  };
  bool mustBeatAll = SkillSystemEnumerations::GetTargetTypeCardinality(constraint.Target) == ETargetCardinality::All;
  return mustBeatAll ? std::ranges::all_of(others, isBeaten) : std::ranges::any_of(others, isBeaten);
}

static bool Holds(const CharacterConstraint& constraint, VadovCharacter& self, VadovModel& model,
                  const VadovCharacter& candidate) {
  switch (constraint.Is) {
    case Form::Logical:
      return constraint.Logic.Evaluate(candidate);
    case Form::Team:
      return candidate.Team == constraint.Team;
    case Form::Region:
      return candidate.RegionId == model.RegionId;
    case Form::HasTag:
      return constraint.Tag.IsEmpty() || HasTag(constraint.Tag, self, candidate);
    case Form::LacksTag:
      return constraint.Tag.IsEmpty() || LacksTag(constraint.Tag, self, candidate);
    case Form::TurnOwner:
      return &candidate == model.TurnOwner;
    case Form::CompareTag:
    case Form::CompareStat:
      if (constraint.Target != ETargetType::None) return HoldsInComparison(constraint, self, model, candidate);
      return Compare(GetComparedValue(constraint, candidate), constraint.Comparison, constraint.Value);
    case Form::TargetType:
      break;
  }
  return false;
}

void CharacterConstraint::Constrain(VadovCharacter& self, VadovModel& model, CharacterSet& characters) const {
  if (Is == Form::TargetType) {
    characters &= model.Validator().GetTargetSet(Target, self);
  } else {
    characters.KeepIf([&](int32_t index) { return Holds(*this, self, model, *model.AllCharacters[size_t(index)]); });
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
