#pragma once

#include <string_view>

#include "source/Battle/Model/CharacterSet.h"
#include "source/Battle/Skills/Outcomes.h"
#include "source/Battle/Skills/Parameters.h"

// Constraints reduce the two groups of fighters, X and Z, to which a condition applies.

namespace Quib::Battle {

class VadovModel;

// Reduces one group by properties of the fighters.
struct CharacterConstraint {
  enum class Form : uint8_t { Logical, Team, Region, HasTag, LacksTag, TargetType, TurnOwner, CompareTag, CompareStat };
  Form Is;
  ETargetType Target = ETargetType::None;  // of a comparison: the fighters to compare with; None: Value
  EComparisonOperator Comparison = EComparisonOperator::None;
  EVadovTeam Team = EVadovTeam::Undefined;
  Battle::Tag Tag;
  CustomFloat Value;
  ValueParameter Stat;
  LogicalParameter Logic;

  // `self` owns the skill. Random target types draw a number here. A comparison with random fighters draws one for each
  // candidate.
  void Constrain(VadovCharacter& self, VadovModel& model, CharacterSet& characters) const;
};
CharacterConstraint LogicalConstraint(LogicalParameter logicalParameter);
CharacterConstraint VadovTeamConstraint(EVadovTeam team);
CharacterConstraint BattleRegionConstraint();
CharacterConstraint HasTagConstraint(std::string_view tag);  // trimmed; "none" and "" hold for everybody
CharacterConstraint DoesNotHaveTagConstraint(std::string_view tag);
CharacterConstraint TargetTypeConstraint(ETargetType targetType);
CharacterConstraint TurnOwnerConstraint();
CharacterConstraint TagComparerConstraint(std::string_view tag, CustomFloat value,
                                          EComparisonOperator compareOperation);
CharacterConstraint TagComparerConstraint(std::string_view tag, ETargetType comparedTargetType,
                                          EComparisonOperator compareOperation);
CharacterConstraint StatComparerConstraint(ValueParameter stat, ETargetType comparedTargetType,
                                           EComparisonOperator compareOperation);

// Reduces both groups by recent outcomes: X keeps the fighters who have role X in a matching outcome, Z those who have
// role Z.
struct OutcomeConstraint {
  enum class Test : uint8_t {
    None,
    Visible,
    Critical,
    DirectHeal,
    NotResisted,
    LostTag,
    ReceivedTag,
    FallsBelow,  // the two thresholds reduce only X
    RisesAbove
  };
  enum class Role : uint8_t { Perpetrator, Target };
  OutcomeKinds Kinds;  // if there is none of these, no fighter is left
  Role X, Z;
  Test Must = Test::None;
  Battle::Tag Tag;  // compared ignoring letter case
  CustomFloat Threshold;

  bool NarrowsOne() const { return Must == Test::FallsBelow || Must == Test::RisesAbove; }
  bool Matches(const BaseEffectOutcome& outcome) const;
  CharacterSet GetCrossed(OutcomeView outcomes) const;  // for a threshold: the fighters who have crossed it
  static VadovCharacter& GetRole(const BaseEffectOutcome& outcome, Role role) {
    return role == Role::Perpetrator ? *outcome.Perpetrator : *outcome.Target;
  }
  void Constrain(OutcomeView outcomes, CharacterSet& xCharacters, CharacterSet& zCharacters) const;
};
OutcomeConstraint AOEDamageConstraint();
OutcomeConstraint AOEDealsDamageConstraint();
OutcomeConstraint AOETakesDamageConstraint();
OutcomeConstraint ChangeTurnMeterIncreasedConstraint();
OutcomeConstraint ChangeTurnMeterReducedConstraint();
OutcomeConstraint ConvertStatusConstraint();
OutcomeConstraint CounterattacksConstraint();
OutcomeConstraint DealsDamageConstraint();
OutcomeConstraint DealsCriticalDamageConstraint();
OutcomeConstraint DodgesConstraint();
OutcomeConstraint HealsConstraint(bool onlyDirectHeals);
OutcomeConstraint KnocksOutConstraint();
OutcomeConstraint LosesTagConstraint(std::string_view tag);
OutcomeConstraint MissesConstraint();
OutcomeConstraint ReceivesTagConstraint(std::string_view tag);
OutcomeConstraint RemovesTagConstraint(std::string_view tag);
OutcomeConstraint ResistsConstraint();
OutcomeConstraint ReviveConstraint();
OutcomeConstraint RunAssistConstraint();
OutcomeConstraint StealGainsConstraint();
OutcomeConstraint StealLosesConstraint();
OutcomeConstraint SturdyConstraint();
OutcomeConstraint HealthFallsBelowConstraint(CustomFloat healthThreshold);
OutcomeConstraint HealthRisesAboveConstraint(CustomFloat healthThreshold);

}  // namespace Quib::Battle
