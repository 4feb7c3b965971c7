#include <algorithm>

#include "source/Battle/Model/VadovCharacter.h"
#include "source/Battle/Skills/Constraints.h"

namespace Quib::Battle {

using Test = OutcomeConstraint::Test;
using Role = OutcomeConstraint::Role;

static bool Contains(std::span<const Tag> tags, Tag folded) {
  return std::ranges::any_of(tags, [&](Tag tag) { return tag.Folded() == folded; });
}

bool OutcomeConstraint::Matches(const BaseEffectOutcome& outcome) const {
  if (!outcome.IsAny(Kinds)) return false;
  switch (Must) {
    case Test::Visible:
      return !outcome.As<DamageOutcome>()->Invisible;
    case Test::Critical:
      return !outcome.As<DamageOutcome>()->Invisible && outcome.As<DamageOutcome>()->IsCriticalHit;
    case Test::DirectHeal:
      return outcome.OriginatingEffect && outcome.OriginatingEffect->As<HealEffect>();
    case Test::NotResisted:
      return !outcome.As<ConvertStatusOutcome>()->HasResistedEffect;
    case Test::LostTag:
      return Contains(outcome.As<TagOutcome>()->LostTags, Tag);
    case Test::ReceivedTag:
      return Contains(outcome.As<TagOutcome>()->ReceivedTags, Tag);
    default:
      return true;
  }
}

// The fighters whose health has crossed the threshold, and hasn't crossed back since.
CharacterSet OutcomeConstraint::GetCrossed(OutcomeView outcomes) const {
  auto isBeyond = [&](CustomFloat health) {
    return Must == Test::FallsBelow ? health <= Threshold : health >= Threshold;
  };
  CharacterSet crossed;
  for (const BaseEffectOutcome* outcome : outcomes) {
    const auto* change = outcome->As<IHealthChangeOutcome>();
    if (!change || isBeyond(change->PreviousHealthPercent) == isBeyond(change->CurrentHealthPercent)) continue;
    if (isBeyond(change->CurrentHealthPercent)) {
      crossed.Add(change->Target->Index);
    } else {
      crossed.Remove(change->Target->Index);
    }
  }
  return crossed;
}

void OutcomeConstraint::Constrain(OutcomeView outcomes, CharacterSet& xCharacters, CharacterSet& zCharacters) const {
  if (NarrowsOne()) {
    xCharacters &= GetCrossed(outcomes);
    return;
  }
  CharacterSet x, z;
  for (const BaseEffectOutcome* outcome : outcomes) {
    if (!outcome->IsAny(Kinds) || !xCharacters.Contains(GetRole(*outcome, X).Index) || !Matches(*outcome)) continue;
    x.Add(GetRole(*outcome, X).Index);
    z.Add(GetRole(*outcome, Z).Index);
  }
  xCharacters &= x;
  zCharacters &= z;
}

// For outcomes that X has caused, and whose target is Z.
static OutcomeConstraint Does(OutcomeKinds kinds, Test must = Test::None, Tag tag = {}) {
  return {.Kinds = kinds, .X = Role::Perpetrator, .Z = Role::Target, .Must = must, .Tag = tag};
}
// For outcomes that Z has caused, and whose target is X.
static OutcomeConstraint Undergoes(OutcomeKinds kinds, Test must = Test::None, Tag tag = {}) {
  return {.Kinds = kinds, .X = Role::Target, .Z = Role::Perpetrator, .Must = must, .Tag = tag};
}

OutcomeConstraint AOEDamageConstraint() { return Does(AOETakesDamageOutcome::Kinds | AOEDealsDamageOutcome::Kinds); }
OutcomeConstraint AOEDealsDamageConstraint() { return Does(AOEDealsDamageOutcome::Kinds); }
OutcomeConstraint AOETakesDamageConstraint() { return Does(AOETakesDamageOutcome::Kinds); }
OutcomeConstraint ChangeTurnMeterIncreasedConstraint() { return Does(ChangeTurnMeterIncreasedOutcome::Kinds); }
OutcomeConstraint ChangeTurnMeterReducedConstraint() { return Does(ChangeTurnMeterReducedOutcome::Kinds); }
OutcomeConstraint ConvertStatusConstraint() { return Does(ConvertStatusOutcome::Kinds, Test::NotResisted); }
OutcomeConstraint CounterattacksConstraint() { return Does(CounterOutcome::Kinds); }
OutcomeConstraint DealsDamageConstraint() { return Does(DamageOutcome::Kinds, Test::Visible); }
OutcomeConstraint DealsCriticalDamageConstraint() { return Does(DamageOutcome::Kinds, Test::Critical); }
OutcomeConstraint DodgesConstraint() { return Undergoes(DodgeOutcome::Kinds); }
OutcomeConstraint HealsConstraint(bool onlyDirectHeals) {
  return Does(HealOutcome::Kinds, onlyDirectHeals ? Test::DirectHeal : Test::None);
}
OutcomeConstraint KnocksOutConstraint() { return Does(KnockoutOutcome::Kinds); }
OutcomeConstraint LosesTagConstraint(std::string_view tag) {
  OutcomeConstraint constraint = Undergoes(TagOutcome::LoseTag, Test::LostTag, Tag(tag).Folded());
  constraint.Z = Role::Target;  // not who removed the tag, as nobody removes one that expires
  return constraint;
}
OutcomeConstraint MissesConstraint() { return Does(MissOutcome::Kinds); }
OutcomeConstraint ReceivesTagConstraint(std::string_view tag) {
  return Undergoes(TagOutcome::ReceiveTag, Test::ReceivedTag, Tag(tag).Folded());
}
OutcomeConstraint RemovesTagConstraint(std::string_view tag) {
  return Does(TagOutcome::RemoveTag, Test::LostTag, Tag(tag).Folded());
}
OutcomeConstraint ResistsConstraint() {
  return Undergoes(DebuffResistStatusEffectOutcome::Kinds | DebuffAbsoluteResistStatusEffectOutcome::Kinds);
}
OutcomeConstraint ReviveConstraint() { return Does(ReviveOutcome::Kinds); }
OutcomeConstraint RunAssistConstraint() { return Does(RunAssistSkillOutcome::Kinds); }
OutcomeConstraint StealGainsConstraint() { return Does(StealGainsOutcome::Kinds); }
OutcomeConstraint StealLosesConstraint() { return Undergoes(StealLosesOutcome::Kinds); }
OutcomeConstraint SturdyConstraint() { return Does(SturdyOutcome::Kinds); }
static OutcomeConstraint Crosses(Test threshold, CustomFloat health) {
  OutcomeConstraint constraint = Undergoes(IHealthChangeOutcome::Kinds, threshold);
  constraint.Threshold = health;
  return constraint;
}
OutcomeConstraint HealthFallsBelowConstraint(CustomFloat healthThreshold) {
  return Crosses(Test::FallsBelow, healthThreshold);
}
OutcomeConstraint HealthRisesAboveConstraint(CustomFloat healthThreshold) {
  return Crosses(Test::RisesAbove, healthThreshold);
}

}  // namespace Quib::Battle
