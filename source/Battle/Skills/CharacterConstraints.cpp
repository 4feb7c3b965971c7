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
  if (constraint.Target == ETargetType::None) return Compare(value, constraint.Comparison, constraint.Value);
  CharacterList others;
  model.Validator().GetTargets(constraint.Target, self, others);
  auto isBeaten = [&](VadovCharacter* each) {
    const VadovCharacter& other = CheckTarget(each);
    return !other.IsKnockedOut() && Compare(value, constraint.Comparison, GetComparedValue(constraint, other));
  };
  bool mustBeatAll = SkillSystemEnumerations::GetTargetTypeCardinality(constraint.Target) == ETargetCardinality::All;
  return mustBeatAll ? std::ranges::all_of(others, isBeaten) : std::ranges::any_of(others, isBeaten);
}

void CharacterConstraint::Constrain(VadovCharacter& self, VadovModel& model, CharacterList& characters) const {
  CharacterList targets;
  if (Is == Form::TargetType) model.Validator().GetTargets(Target, self, targets);
  auto holds = [&](VadovCharacter& candidate) {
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
        return std::ranges::find(targets, &candidate) != targets.end();
      case Form::TurnOwner:
        return &candidate == model.TurnOwner;
      case Form::CompareTag:
      case Form::CompareStat:
        return HoldsInComparison(*this, self, model, candidate);
    }
    return false;
  };
  for (size_t i = characters.size(); i-- > 0;) {  // from the last one: comparisons may draw
    if (!holds(*characters[i])) characters.erase(characters.begin() + ptrdiff_t(i));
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
