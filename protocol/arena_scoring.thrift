// The rules by which a battle earns score points. Every rule scores for the attacking team.
namespace * quib.protocol.arena_scoring

include "character_restrictions.thrift"

enum TEScoringRuleApplication {
  ANY = 0,
  INSTANT = 1,
  OVERTIME = 2,
  OVERALL_BATTLE = 3,
}

// The first six fields are the same in all types of rules. An empty list of attackers or defenders means no
// restriction. The id identifies the rule in the battle's result.
struct TCriticalHitScoringRule {
  1: optional i32 priority
  2: optional string groupTag
  3: optional list<character_restrictions.TCharacterRestrictionRule> attackers
  4: optional list<character_restrictions.TCharacterRestrictionRule> defenders
  5: optional i32 points
  6: optional string localizationKey
  7: optional string id
}

// Gives points for every full step of damage in a single hit.
struct TDamageDealScoringRule {
  1: optional i32 priority
  2: optional string groupTag
  3: optional list<character_restrictions.TCharacterRestrictionRule> attackers
  4: optional list<character_restrictions.TCharacterRestrictionRule> defenders
  5: optional i32 points
  6: optional string localizationKey
  7: optional TEScoringRuleApplication application
  8: optional i32 damage  // size of a step; 0 gives no points
  9: optional string id
}

struct THealingScoringRule {
  1: optional i32 priority
  2: optional string groupTag
  3: optional list<character_restrictions.TCharacterRestrictionRule> attackers
  4: optional list<character_restrictions.TCharacterRestrictionRule> defenders
  5: optional i32 points
  6: optional string localizationKey
  7: optional TEScoringRuleApplication application
  8: optional string id
}

// Points for each defender that an attacker knocks out.
struct TKnockOutScoringRule {
  1: optional i32 priority
  2: optional string groupTag
  3: optional list<character_restrictions.TCharacterRestrictionRule> attackers
  4: optional list<character_restrictions.TCharacterRestrictionRule> defenders
  5: optional i32 points
  6: optional string localizationKey
  7: optional string id
}

struct TStatusEffectScoringRule {
  1: optional i32 priority
  2: optional string groupTag
  3: optional list<character_restrictions.TCharacterRestrictionRule> attackers
  4: optional list<character_restrictions.TCharacterRestrictionRule> defenders
  5: optional i32 points
  6: optional string localizationKey
  7: optional list<string> statuses
  8: optional string id
}

// Gives points once for a victory if the surviving characters together meet the restrictions.
struct TSurviveScoringRule {
  1: optional i32 priority
  2: optional string groupTag
  3: optional list<character_restrictions.TCharacterRestrictionRule> attackers
  4: optional list<character_restrictions.TCharacterRestrictionRule> defenders
  5: optional i32 points
  6: optional string localizationKey
  7: optional list<string> statuses
  8: optional string id
}

// Gives points for every full step of health, in percent, that each attacker has left.
struct THpLeftScoringRule {
  1: optional i32 priority
  2: optional string groupTag
  3: optional list<character_restrictions.TCharacterRestrictionRule> attackers
  4: optional list<character_restrictions.TCharacterRestrictionRule> defenders
  5: optional i32 points
  6: optional string localizationKey
  7: optional TEScoringRuleApplication application
  8: optional string id
  9: optional i32 hpPercentage  // the step, in hundredths of a percent
}

// Points once for a battle won within a range of turns.
struct TBattleTurnsScoringRule {
  1: optional i32 priority
  2: optional string groupTag
  3: optional list<character_restrictions.TCharacterRestrictionRule> attackers
  4: optional list<character_restrictions.TCharacterRestrictionRule> defenders
  5: optional i32 points
  6: optional string localizationKey
  7: optional TEScoringRuleApplication application
  8: optional string id
  9: optional i32 minTurns
  10: optional i32 maxTurns  // -1: no upper bound
}

// Gives points for every full step of health points that each attacker has left.
struct TAbsoluteHpLeftScoringRule {
  1: optional i32 priority
  2: optional string groupTag
  3: optional list<character_restrictions.TCharacterRestrictionRule> attackers
  4: optional list<character_restrictions.TCharacterRestrictionRule> defenders
  5: optional i32 points
  6: optional string localizationKey
  7: optional string id
  8: optional i32 hpAbsolute  // size of a step; 0 gives no points
}

// A bonus on the score of all other rules, based on the power of the attacking team. For this power, a promotion counts
// only up to the number of stars of the fighter's rank.
struct TTeamPowerMultiplierScoringRule {
  1: optional i32 priority
  2: optional string groupTag
  3: optional list<character_restrictions.TCharacterRestrictionRule> attackers
  4: optional list<character_restrictions.TCharacterRestrictionRule> defenders
  5: optional i32 points  // here the power step
  6: optional string localizationKey
  7: optional string id
  8: optional i32 teamPower  // percent of the score for each full power step
}

// Adds a skill to the attacking team; its score effects grant their power times the points.
struct TInjectableScoringRule {
  1: optional i32 priority
  2: optional string groupTag
  3: optional list<character_restrictions.TCharacterRestrictionRule> attackers
  4: optional list<character_restrictions.TCharacterRestrictionRule> defenders
  5: optional i32 points
  6: optional string localizationKey
  7: optional string id
  8: optional string injectableSkill
  9: optional bool injectOnlyOnce  // only the first attacker gets the skill
  10: optional string battleFeedbackLocalizationKey
}

// A rule, whose type is determined by the field that is set. If several are set, the battle uses the last one in this
// order: survive, knock-out, damage, health left, turns, absolute health, power, injected. All other types give no
// points.
struct TScoringRule {
  1: optional TCriticalHitScoringRule criticalHitScoringRule
  2: optional TDamageDealScoringRule damageDealScoringRule
  3: optional THealingScoringRule healingScoringRule
  4: optional TKnockOutScoringRule knockOutScoringRule
  5: optional TStatusEffectScoringRule statusEffectScoringRule
  6: optional TSurviveScoringRule surviveScoringRule
  7: optional THpLeftScoringRule hpLeftScoringRule
  8: optional TBattleTurnsScoringRule battleTurnsScoringRule
  9: optional TAbsoluteHpLeftScoringRule absoluteHpLeftScoringRule
  10: optional TTeamPowerMultiplierScoringRule teamPowerMultiplierScoringRule
  11: optional TInjectableScoringRule injectableScoringRule
}
