#pragma once

#include <cstdint>

#include "engine/core/Type.h"
#include "source/Battle/Common/TeamsAndStats.h"

// The enumerations of the rules. Their numbers are stored in records and recorded battles, their names in data and
// logs.

namespace Quib::Battle {

ENUM(ESkillType, None, Active, Passive, Invisible, Rivalry, Friendship, Nemesis, Injectable, Gadget)
ENUM(ETargetCardinality, One, Any, All, Each)
ENUM(ETargetType, None, SelectedTarget, TurnOwner, Self, AllTeamMembers, AllAllies, AllEnemies, AllCharacters,
     AnyTeamMember, AnyAlly, AnyEnemy, AnyCharacter, EachTeamMember, EachAlly, EachEnemy, EachCharacter,
     RandomTeamMember, RandomAlly, RandomDeadAlly, RandomEnemy, RandomCharacter, PreviousTarget, ConditionalTargetX,
     ConditionalTargetZ, MomentTargetW, MomentTargetK, AllyWithLowestCurrentHp, AllyWithLowestMaxHp,
     AllyWithLowestAttack, AllyWithLowestDefense, AllyWithLowestSpeed, AllyWithLowestTurnMeter, AllyWithLowestRawHp,
     AllyWithHighestCurrentHp, AllyWithHighestMaxHp, AllyWithHighestAttack, AllyWithHighestDefense,
     AllyWithHighestSpeed, AllyWithHighestTurnMeter, AllyWithHighestRawHp, TeamMemberWithLowestCurrentHp,
     TeamMemberWithLowestMaxHp, TeamMemberWithLowestAttack, TeamMemberWithLowestDefense, TeamMemberWithLowestSpeed,
     TeamMemberWithLowestTurnMeter, TeamMemberWithLowestRawHp, TeamMemberWithHighestCurrentHp,
     TeamMemberWithHighestMaxHp, TeamMemberWithHighestAttack, TeamMemberWithHighestDefense, TeamMemberWithHighestSpeed,
     TeamMemberWithHighestTurnMeter, TeamMemberWithHighestRawHp, EnemyWithLowestCurrentHp, EnemyWithLowestMaxHp,
     EnemyWithLowestAttack, EnemyWithLowestDefense, EnemyWithLowestSpeed, EnemyWithLowestTurnMeter,
     EnemyWithLowestRawHp, EnemyWithHighestCurrentHp, EnemyWithHighestMaxHp, EnemyWithHighestAttack,
     EnemyWithHighestDefense, EnemyWithHighestSpeed, EnemyWithHighestTurnMeter, EnemyWithHighestRawHp)
ENUM(ELogicalOperator, None, And, Or)
ENUM(EComparisonOperator, None, Equals, GreaterThan, LessThan, GreaterOrEqual, LessOrEqual, NotEqual)
ENUM(EBuffPolarity, None, Buff, Debuff)
ENUM(EPersonalityBuffType, None = -1, Rivalry = 0, Friendship = 1, Nemesis = 2)

// The moments of a battle at which a skill can be triggered.
ENUM(EActivationMoment, None, BeforeBattleStart, BattleStart, TurnStart, BeforeSelfActiveSkillExecution,
     ActiveSkillExecution, Counter, OnDamageActivation, OnHealActivation, AfterAssist, AfterSkill, TurnEnd,
     DebuffResisted, DebuffAccuracyHappened, OnAOEDamageActivation, Steals, IsStolenFrom, BeforeBattleEnd,
     LateBattleStart, BeforeDamageActivation)

// TurnEnd to Damage count a lasting effect down. The others end it in ways of their own, or never.
ENUM(EDurationTickEvent, TurnEnd, TurnStart, Skill, Damage, Instant, Permanent, Toggle, HasSkill, ChillyStacks,
     BreakFreeze)
ENUM(EActiveEffectEvent, Apply, Remove, TurnStart, TurnEnd, Convert, Scramble, Update)
ENUM(EChangeStatMethod, None, Flat, BaseMultiplier, TotalMultiplier)
ENUM(EHealEffectStatSource, Perpetrator, Target)

ENUM(EStatusEffectType, None, Taunt, Hidden, SureCounter, SureCritical, SureDodge, HealOverTime, AttackUp, DefenseUp,
     SpeedUp, CounterChanceUp, CriticalChanceUp, DodgeChanceUp, Stun, DenyCounter, DenyCritical, DenyDodge, Silence,
     DamageOverTime, AttackDown, DefenseDown, SpeedDown, CounterChanceDown, CriticalChanceDown, DodgeChanceDown, Chilly,
     Frozen, DamageImmunity, IgnoreDamageImmunity, PiercingUp, CriticalDamageUp, CriticalDefenseUp, PiercingDown,
     CriticalDamageDown, CriticalDefenseDown, DebuffResistanceUp, DebuffResistanceDown, SureDebuffResistance,
     DenyDebuffResistance, DebuffAccuracyUp, DebuffAccuracyDown, SureDebuffAccuracy, DenyDebuffAccuracy, HasRevived,
     Sturdy, IdleSwap, HealingUp, HealingDown, RecoveryUp, RecoveryDown, RetroFrozen, RetroHidden, DamageUp, DamageDown,
     DamageResistanceUp, DamageResistanceDown)
ENUM(EStatusEffectSet, AllStatusEffects, PositiveStatusEffects, NegativeStatusEffects, ConvertibleStatusEffects,
     StatUpStatusEffects, StatDownStatusEffects, SpecialStatUpStatusEffects, SpecialStatDownStatusEffects)
ENUM(EVadovEffectResist, None, IgnoreDefense, ActionTimerUp, ActionTimerDown, StealStatusEffect, CriticalHit,
     RemovePositiveStatusEffect, RemoveNegativeStatusEffect, Lifesteal, ConvertStatusEffect, ScrambleStatusEffect,
     PercentDamage)
// ACCURACY: the target would have resisted, but the perpetrator's accuracy overcame it.
ENUM(DebuffResultType, NONE, RESISTANCE, ACCURACY, ABSOLUTE_RESISTANCE)

ENUM(EVadovFlowState, None, Loading, BeforeBattleStart, BattleStart, Tick, TurnStart, WaitForInput, Vadov, TurnEnd,
     BattleEnd, BeforeBattleEnd, LateBattleStart)

// The tuning values of the rules, which come from the designers' data.
ENUM(EGlobalVadovVariable, None, SpeedMultiplier, DefenseMultiplier, CriticalMultiplier, MaxSpeedBarFillTime,
     BaseDodgeChance, BaseCounterChance, BaseLifestealPercentage, BaseIgnoreDefense, BaseIgnoreDodge,
     StatusEffectAttackUpBonus, StatusEffectDefenseUpBonus, StatusEffectSpeedUpBonus, StatusEffectCriticalChanceUpBonus,
     StatusEffectDodgeChanceUpBonus, StatusEffectCounterChanceUpBonus, StatusEffectPiercingUpBonus,
     StatusEffectCriticalDamageUpBonus, StatusEffectCriticalDefenseUpBonus, StatusEffectDebuffResistanceUpBonus,
     StatusEffectDebuffAccuracyUpBonus, StatusEffectAttackDownPenalty, StatusEffectDefenseDownPenalty,
     StatusEffectSpeedDownPenalty, StatusEffectPiercingDownPenalty, StatusEffectCriticalDamageDownPenalty,
     StatusEffectCriticalDefenseDownPenalty, StatusEffectDebuffResistanceDownPenalty,
     StatusEffectDebuffAccuracyDownPenalty, StatusEffectCriticalChanceDownPenalty, StatusEffectDodgeChanceDownPenalty,
     StatusEffectCounterChanceDownPenalty, StatusEffectDamageOverTimePower, StatusEffectHealOverTimePower,
     SpeedMaxPercentage, SpeedMinPercentage, DefenseMaxPercentage, DefenseMinPercentage, AttackMaxPercentage,
     AttackMinPercentage, ChillyStacksToApplyFrozen, FrozenFromChillyDuration, RPSDamageUp, RPSDamageDown,
     RandomTargetChance, StatusEffectHealingBase, StatusEffectHealingUpBonus, StatusEffectHealingDownPenalty,
     StatusEffectHealingMaxPercentage, StatusEffectHealingMinPercentage, StatusEffectRecoveryBase,
     StatusEffectRecoveryUpBonus, StatusEffectRecoveryDownPenalty, StatusEffectRecoveryMaxPercentage,
     StatusEffectRecoveryMinPercentage, BossSpeedMaxPercentage, BossSpeedMinPercentage, BossDefenseMaxPercentage,
     BossDefenseMinPercentage, BossAttackMaxPercentage, BossAttackMinPercentage, BossStatusEffectHealingMaxPercentage,
     BossStatusEffectHealingMinPercentage, BossStatusEffectRecoveryMaxPercentage, BossStatusEffectRecoveryMinPercentage,
     CriticalDefenseMaxPercentage, CriticalDefenseMinPercentage, CriticalDamageMaxPercentage,
     CriticalDamageMinPercentage, DebuffAccuracyMaxPercentage, DebuffAccuracyMinPercentage,
     DebuffResistanceMaxPercentage, DebuffResistanceMinPercentage, PiercingMaxPercentage, PiercingMinPercentage,
     MaxHealthMaxPercentage, MaxHealthMinPercentage, CriticalChanceMaxPercentage, CriticalChanceMinPercentage,
     BossCriticalDefenseMaxPercentage, BossCriticalDefenseMinPercentage, BossCriticalDamageMaxPercentage,
     BossCriticalDamageMinPercentage, BossDebuffAccuracyMaxPercentage, BossDebuffAccuracyMinPercentage,
     BossDebuffResistanceMaxPercentage, BossDebuffResistanceMinPercentage, BossPiercingMaxPercentage,
     BossPiercingMinPercentage, BossMaxHealthMaxPercentage, BossMaxHealthMinPercentage, BossCriticalChanceMaxPercentage,
     BossCriticalChanceMinPercentage, BaseIgnoreCounter, StatusEffectDamageBase, StatusEffectDamageUpBonus,
     StatusEffectDamageDownPenalty, StatusEffectDamageMaxPercentage, StatusEffectDamageMinPercentage,
     StatusEffectDamageResistanceBase, StatusEffectDamageResistanceUpBonus, StatusEffectDamageResistanceDownPenalty,
     StatusEffectDamageResistanceMaxPercentage, StatusEffectDamageResistanceMinPercentage)

// The designers' vocabulary; no rule branches on these two.
ENUM(ESkillMoment, None, While, AtTheEndOfCharacterWTurn, AtTheStartOfCharacterWTurn, CharacterWDefeatsAnOpponent,
     OnActiveSkillExecution, OnDamageActivation, CharacterWIsHit, CharacterWAssists, CharacterWLandsAnAttack,
     CharacterWCounterattacks, CharacterWDodges, CharacterWIsDefeated, CharacterWIsHealed, CharacterWLandsACriticalHit,
     CharacterWTakesACriticalHit, CharacterWAttackMisses, BeforeMatchStart, AtMatchStart, WHasTagW2Removed,
     WReceivesTagW2, WHpFallsBelowW2, WHpRisesAboveW2, WLosesTagW2, CharacterWResists, CharacterWTakesADebuffAccuracy)
ENUM(ESkillCondition, None, Never, Chance, CountTag, XIsAliveOrDeadAndHasTagY, WhileXIsAliveOrDeadAndHasTagY,
     WhileXIsAliveOrDeadAndDoesNotHaveTagY, WhileXHasTagY, WhileXDoesNotHaveTagY, WhileXHpIsAboveY, WhileXHpIsBelowY,
     XHpIsAboveY, XHpIsBelowY, XHpRisesAboveY, XHpFallsBelowY, XWithTagYIsHealed, XWithoutTagYIsHealed,
     XLandsAnAttackOnCharacterWithTagY, XLandsAnAttackOnCharacterWithoutTagY, XWithTagYLandsAnAttack,
     XWithoutTagYLandsAnAttack, XWithTagYIsHit, XWithoutTagYIsHit, XIsHitBySomeoneWithTagY, XIsHitBySomeoneWithoutTagY,
     XWithTagYDodges, XWithoutTagYDodges, XWithTagYsAttackMisses, XWithoutTagYsAttackMisses, XWithTagYCounterattacks,
     XWithoutTagYCounterattacks, XWithTagYLandsACriticalHit, XWithoutTagYLandsACriticalHit, XWithTagYTakesACriticalHit,
     XWithoutTagYTakesACriticalHit, XDefeatsAnOpponentCharacterWithTagY, XDefeatsAnOpponentCharacterWithoutTagY,
     XWithTagYDefeatsAnOpponentCharacter, XWithoutTagYDefeatsAnOpponentCharacter, XWithTagYIsDefeated,
     XWithoutTagYIsDefeated, AtTheEndOfXWithTagYsTurn, AtTheEndOfXWithoutTagYsTurn, AtTheStartOfXWithTagYsTurn,
     AtTheStartOfXWithoutTagYsTurn, XHasTagYAtMatchStart, XDoesNotHaveTagYAtMatchStart, XHasTagYOnActiveSkillExecution,
     XDoesNotHaveTagYOnActiveSkillExecution, XHasTagYOnDamageActivation, XDoesNotHaveTagYOnDamageActivation,
     XHpIsAboveYOnDamageActivation, XHpIsBelowYOnDamageActivation, XHasTagYRemoved, XLosesTagY, XReceivesTagY,
     XInYTeamIsFromBattleRegion, CharacterXWithTagY, CharacterXWithoutTagY, CharacterXWithTagYCountIsGreaterThanY2,
     CharacterXWithTagYCountIsLessThanY2, CharacterXWithTagYCountIsEqualsToY2, CharacterXHasMoreTagYThanCharacterY2,
     CharacterXHasLessTagYThanCharacterY2, CharacterXHasMoreStatusYThanCharacterY2)

struct SkillSystemEnumerations {
  // To how many of the selected fighters a condition applies. The All, Any and Each types for a whole team count as
  // One.
  static constexpr ETargetCardinality GetTargetTypeCardinality(ETargetType targetType) {
    switch (targetType) {
      case ETargetType::AllAllies:
      case ETargetType::AllEnemies:
      case ETargetType::AllCharacters:
        return ETargetCardinality::All;
      case ETargetType::AnyAlly:
      case ETargetType::AnyEnemy:
      case ETargetType::AnyCharacter:
        return ETargetCardinality::Any;
      case ETargetType::EachAlly:
      case ETargetType::EachEnemy:
      case ETargetType::EachCharacter:
        return ETargetCardinality::Each;
      default:
        return ETargetCardinality::One;
    }
  }
};

}  // namespace Quib::Battle
