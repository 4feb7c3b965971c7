#pragma once

#include <array>
#include <concepts>
#include <cstdint>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "source/Battle/Common/CustomFloat.h"
#include "source/Battle/Skills/Enumerations.h"
#include "source/Battle/Skills/TagManager.h"

// What a trigger does, as data. What an effect does to a fighter stands in Handlers/.

namespace Quib::Battle {

template <class T>
struct Interval {
  T LowerBound{};
  T UpperBound{};

  constexpr Interval() = default;
  explicit constexpr Interval(T singleBound) : LowerBound(singleBound), UpperBound(singleBound) {}
  constexpr Interval(T lowerBound, T upperBound) : LowerBound(lowerBound), UpperBound(upperBound) {}
  bool operator==(const Interval&) const = default;
};

// How long an effect lasts: which event counts it down, and how many of them, drawn when it lands.
struct EffectDuration {
  EDurationTickEvent TickEvent = EDurationTickEvent::Instant;
  Interval<int32_t> Ticks{1};

  static constexpr EffectDuration Permanent() { return {EDurationTickEvent::Permanent}; }
  static constexpr EffectDuration Toggle() { return {EDurationTickEvent::Toggle}; }
  static constexpr EffectDuration Instant() { return {EDurationTickEvent::Instant}; }
  static constexpr EffectDuration HasSkill() { return {EDurationTickEvent::HasSkill}; }
  bool operator==(const EffectDuration&) const = default;
  std::string ToString() const;
};

// Named like the effects' classes: logs show these names.
ENUM(EEffectKind, None, ApplyStatusEffect, ChangeStatEffect, ChangeTurnMeterEffect, ConvertStatusEffect, DamageEffect,
     DamagePercentEffect, DecreaseCooldownEffect, GrantBossBuffEffect, GrantResistanceEffect, GrantSkillEffect,
     GrantSpecialBuffEffect, GrantTagEffect, HealEffect, RemoveBossBuffEffect, RemoveSkillEffect,
     RemoveSpecialBuffEffect, RemoveStatusEffect, RemoveTagEffect, StealStatusEffect, UseSkillEffect, AssistEffect,
     ScrambleEffect, VisualVadovEffect, ReviveEffect, IdleSwapEffect, ScorePointsEffect,
     BattleAchievementCompleteEffect, AmbianceEffect, StackSkillsEffect, UnstackSkillsEffect, GrantExtraActionEffect,
     ChangeAbsoluteResistanceEffect, StatusEffectUnit)
inline constexpr size_t EffectKindCount = size_t(EEffectKind::StatusEffectUnit) + 1;

struct DamageEffect;

// Rules compare effects by identity, so an effect is never copied.
struct BaseEffect {
  const EEffectKind Kind;
  ETargetType Target;
  int32_t FeedbackStep;  // at which the battle view shows what the effect did
  CustomFloat Chance;    // to land on a target; at 1 or more nothing is drawn

  BaseEffect(const BaseEffect&) = delete;
  BaseEffect& operator=(const BaseEffect&) = delete;
  virtual ~BaseEffect() = default;

  template <class T>
  const T* As() const {  // a percent damage is a damage too
    bool isKind = Kind == T::OwnKind || (std::same_as<T, DamageEffect> && Kind == EEffectKind::DamagePercentEffect);
    return isKind ? static_cast<const T*>(this) : nullptr;
  }
  std::string ToString() const;

 protected:
  BaseEffect(EEffectKind kind, CustomFloat chance, ETargetType targetType, int32_t feedbackStep)
      : Kind(kind), Target(targetType), FeedbackStep(feedbackStep), Chance(chance) {}
};

struct BaseInstantEffect : BaseEffect {
 protected:
  using BaseEffect::BaseEffect;
};

struct BaseTimedEffect : BaseEffect {
  EffectDuration Duration;
  std::span<const Tag> AppliedTags;  // on the target as long as the effect lasts

 protected:
  BaseTimedEffect(EEffectKind kind, EffectDuration duration, CustomFloat chance, ETargetType targetType,
                  int32_t feedbackStep)
      : BaseEffect(kind, chance, targetType, feedbackStep), Duration(duration) {}
};

struct ApplyStatusEffect : BaseTimedEffect {
  static constexpr EEffectKind OwnKind = EEffectKind::ApplyStatusEffect;
  std::vector<EStatusEffectType> StatusEffectTypes;
  Interval<int32_t> Amount;  // how often each is applied, drawn anew for each
  bool Randomize;            // draws the statuses out of the list instead of applying them all
  bool IgnoreDebuffStats;    // neither debuff resistance nor accuracy counts

  ApplyStatusEffect(std::vector<EStatusEffectType> statusEffectTypes, Interval<int32_t> amount, bool randomize,
                    EffectDuration duration, CustomFloat chance, ETargetType targetType, int32_t feedbackStep,
                    bool ignoreDebuffStats)
      : BaseTimedEffect(OwnKind, duration, chance, targetType, feedbackStep),
        StatusEffectTypes(std::move(statusEffectTypes)),
        Amount(amount),
        Randomize(randomize),
        IgnoreDebuffStats(ignoreDebuffStats) {}
};

// One status as it lies on a fighter; made anew for each that lands.
struct StatusEffectUnit : BaseTimedEffect {
  static constexpr EEffectKind OwnKind = EEffectKind::StatusEffectUnit;
  EStatusEffectType StatusEffectType;

  StatusEffectUnit(EStatusEffectType statusEffectType, EffectDuration duration, CustomFloat chance,
                   ETargetType targetType, int32_t feedbackStep)
      : BaseTimedEffect(OwnKind, duration, chance, targetType, feedbackStep), StatusEffectType(statusEffectType) {
    if (statusEffectType != EStatusEffectType::IdleSwap) {
      AppliedTags = TagManager::StatusEffect::GetTags(statusEffectType);
    }
  }
};

struct ConvertStatusEffect : BaseInstantEffect {
  static constexpr EEffectKind OwnKind = EEffectKind::ConvertStatusEffect;
  std::vector<EStatusEffectType> ConvertibleEffects;
  int32_t ConvertCount;

  ConvertStatusEffect(std::vector<EStatusEffectType> convertibleEffects, int32_t convertCount, CustomFloat chance,
                      ETargetType targetType, int32_t feedbackStep)
      : BaseInstantEffect(OwnKind, chance, targetType, feedbackStep),
        ConvertibleEffects(std::move(convertibleEffects)),
        ConvertCount(convertCount) {}
};

struct RemoveStatusEffect : BaseInstantEffect {
  static constexpr EEffectKind OwnKind = EEffectKind::RemoveStatusEffect;
  std::vector<EStatusEffectType> RemovableEffects;
  int32_t RemoveCount;

  RemoveStatusEffect(std::vector<EStatusEffectType> removableEffects, int32_t removeCount, CustomFloat chance,
                     ETargetType targetType, int32_t feedbackStep)
      : BaseInstantEffect(OwnKind, chance, targetType, feedbackStep),
        RemovableEffects(std::move(removableEffects)),
        RemoveCount(removeCount) {}
};

struct StealStatusEffect : BaseInstantEffect {
  static constexpr EEffectKind OwnKind = EEffectKind::StealStatusEffect;
  std::vector<EStatusEffectType> StealableEffects;
  int32_t StealCount;

  StealStatusEffect(std::vector<EStatusEffectType> stealableEffects, int32_t stealCount, CustomFloat chance,
                    ETargetType targetType, int32_t feedbackStep)
      : BaseInstantEffect(OwnKind, chance, targetType, feedbackStep),
        StealableEffects(std::move(stealableEffects)),
        StealCount(stealCount) {}
};

// Deals the affected statuses of all targets out again among them. Never rolls its chance.
struct ScrambleEffect : BaseInstantEffect {
  static constexpr EEffectKind OwnKind = EEffectKind::ScrambleEffect;
  std::vector<EStatusEffectType> AffectedStatusEffectTypes;
  Interval<int32_t> AffectedStatusEffectsPerTarget;

  ScrambleEffect(std::vector<EStatusEffectType> affectedStatusEffectTypes,
                 Interval<int32_t> affectedStatusEffectsPerTarget, CustomFloat chance, ETargetType targetType,
                 int32_t feedbackStep)
      : BaseInstantEffect(OwnKind, chance, targetType, feedbackStep),
        AffectedStatusEffectTypes(std::move(affectedStatusEffectTypes)),
        AffectedStatusEffectsPerTarget(affectedStatusEffectsPerTarget) {}
};

struct IdleSwapEffect : BaseTimedEffect {  // always lands
  static constexpr EEffectKind OwnKind = EEffectKind::IdleSwapEffect;
  std::string IdleAnimationName;

  IdleSwapEffect(std::string idleAnimationName, EffectDuration duration, ETargetType targetType, int32_t feedbackStep)
      : BaseTimedEffect(OwnKind, duration, CustomFloat::One, targetType, feedbackStep),
        IdleAnimationName(std::move(idleAnimationName)) {}
};

struct DamageEffect : BaseInstantEffect {
  static constexpr EEffectKind OwnKind = EEffectKind::DamageEffect;
  bool CanDealCriticalDamage;
  CustomFloat Power;     // times the attacker's attack
  CustomFloat Variance;  // the draw lies between -Variance and Variance
  bool Invisible;        // runs no passives of the hit and is never countered

  DamageEffect(bool canDealCriticalDamage, CustomFloat power, CustomFloat variance, CustomFloat chance,
               ETargetType targetType, int32_t feedbackStep, bool invisible)
      : DamageEffect(OwnKind, canDealCriticalDamage, power, variance, chance, targetType, feedbackStep, invisible) {}

 protected:
  DamageEffect(EEffectKind kind, bool canDealCriticalDamage, CustomFloat power, CustomFloat variance,
               CustomFloat chance, ETargetType targetType, int32_t feedbackStep, bool invisible)
      : BaseInstantEffect(kind, chance, targetType, feedbackStep),
        CanDealCriticalDamage(canDealCriticalDamage),
        Power(power),
        Variance(variance),
        Invisible(invisible) {}
};

struct DamagePercentEffect : DamageEffect {  // Power: the share of the target's maximum health
  static constexpr EEffectKind OwnKind = EEffectKind::DamagePercentEffect;

  DamagePercentEffect(CustomFloat power, CustomFloat variance, CustomFloat chance, ETargetType targetType,
                      int32_t feedbackStep, bool invisible)
      : DamageEffect(OwnKind, false, power, variance, chance, targetType, feedbackStep, invisible) {}
};

struct HealEffect : BaseInstantEffect {
  static constexpr EEffectKind OwnKind = EEffectKind::HealEffect;
  CustomFloat Power;
  ECharacterStat Stat;
  EHealEffectStatSource StatSource;

  HealEffect(CustomFloat power, ECharacterStat characterStat, EHealEffectStatSource statSource, CustomFloat chance,
             ETargetType targetType, int32_t feedbackStep)
      : BaseInstantEffect(OwnKind, chance, targetType, feedbackStep),
        Power(power),
        Stat(characterStat),
        StatSource(statSource) {}
};

struct ReviveEffect : BaseInstantEffect {
  static constexpr EEffectKind OwnKind = EEffectKind::ReviveEffect;
  CustomFloat Power;
  ECharacterStat Stat;  // always of the revived one
  EHealEffectStatSource StatSource;

  ReviveEffect(CustomFloat power, ECharacterStat characterStat, EHealEffectStatSource statSource, CustomFloat chance,
               ETargetType targetType, int32_t feedbackStep)
      : BaseInstantEffect(OwnKind, chance, targetType, feedbackStep),
        Power(power),
        Stat(characterStat),
        StatSource(statSource) {}
};

struct ChangeStatEffect : BaseTimedEffect {
  static constexpr EEffectKind OwnKind = EEffectKind::ChangeStatEffect;
  CustomFloat Amount;
  EChangeStatMethod Method;
  ECharacterStat Stat;

  ChangeStatEffect(CustomFloat amount, EChangeStatMethod changeStatMethod, ECharacterStat characterStat,
                   EffectDuration duration, CustomFloat chance, ETargetType targetType, int32_t feedbackStep)
      : BaseTimedEffect(OwnKind, duration, chance, targetType, feedbackStep),
        Amount(amount),
        Method(changeStatMethod),
        Stat(characterStat),
        _appliedTags(TagManager::GetBuffTags(characterStat, amount)) {
    AppliedTags = _appliedTags;
  }

 private:
  std::array<Tag, 2> _appliedTags;
};

struct ChangeTurnMeterEffect : BaseInstantEffect {
  static constexpr EEffectKind OwnKind = EEffectKind::ChangeTurnMeterEffect;
  CustomFloat Power;  // signed share of a full meter

  ChangeTurnMeterEffect(CustomFloat power, CustomFloat chance, ETargetType targetType, int32_t feedbackStep)
      : BaseInstantEffect(OwnKind, chance, targetType, feedbackStep), Power(power) {}
};

struct GrantResistanceEffect : BaseTimedEffect {
  static constexpr EEffectKind OwnKind = EEffectKind::GrantResistanceEffect;
  std::vector<EStatusEffectType> StatusEffectResistances;
  std::vector<EVadovEffectResist> VadovEffectResistances;
  CustomFloat Power;

  GrantResistanceEffect(std::vector<EStatusEffectType> statusEffectResistances,
                        std::vector<EVadovEffectResist> vadovEffectResistances, EffectDuration duration,
                        CustomFloat power, CustomFloat chance, ETargetType targetType, int32_t feedbackStep)
      : BaseTimedEffect(OwnKind, duration, chance, targetType, feedbackStep),
        StatusEffectResistances(std::move(statusEffectResistances)),
        VadovEffectResistances(std::move(vadovEffectResistances)),
        Power(power) {}
};

struct ChangeAbsoluteResistanceEffect : BaseTimedEffect {
  static constexpr EEffectKind OwnKind = EEffectKind::ChangeAbsoluteResistanceEffect;
  std::vector<EStatusEffectType> StatusEffectResistances;
  std::vector<EVadovEffectResist> VadovEffectResistances;
  bool IsRemoving;

  ChangeAbsoluteResistanceEffect(std::vector<EStatusEffectType> statusEffectResistances,
                                 std::vector<EVadovEffectResist> vadovEffectResistances, EffectDuration duration,
                                 CustomFloat chance, ETargetType targetType, int32_t feedbackStep, bool isRemoving)
      : BaseTimedEffect(OwnKind, duration, chance, targetType, feedbackStep),
        StatusEffectResistances(std::move(statusEffectResistances)),
        VadovEffectResistances(std::move(vadovEffectResistances)),
        IsRemoving(isRemoving),
        _appliedTags(TagManager::GetAbsoluteResistanceEffectTags(StatusEffectResistances, VadovEffectResistances)) {
    AppliedTags = _appliedTags;
  }

 private:
  std::vector<Tag> _appliedTags;
};

struct DecreaseCooldownEffect : BaseInstantEffect {
  static constexpr EEffectKind OwnKind = EEffectKind::DecreaseCooldownEffect;
  std::string SkillId;  // empty: one at random
  int32_t Reduction;
  bool IsWarmup;

  DecreaseCooldownEffect(std::string skillId, int32_t reduction, CustomFloat chance, ETargetType targetType,
                         int32_t feedbackStep, bool isWarmup)
      : BaseInstantEffect(OwnKind, chance, targetType, feedbackStep),
        SkillId(std::move(skillId)),
        Reduction(reduction),
        IsWarmup(isWarmup) {}
};

struct GrantSkillEffect : BaseTimedEffect {
  static constexpr EEffectKind OwnKind = EEffectKind::GrantSkillEffect;
  std::string SkillId;

  GrantSkillEffect(std::string skillId, EffectDuration duration, CustomFloat chance, ETargetType targetType,
                   int32_t feedbackStep)
      : BaseTimedEffect(OwnKind, duration, chance, targetType, feedbackStep), SkillId(std::move(skillId)) {}
};

struct GrantBossBuffEffect : BaseTimedEffect {
  static constexpr EEffectKind OwnKind = EEffectKind::GrantBossBuffEffect;
  std::string SkillId;

  GrantBossBuffEffect(std::string skillId, EffectDuration duration, CustomFloat chance, ETargetType targetType,
                      int32_t feedbackStep)
      : BaseTimedEffect(OwnKind, duration, chance, targetType, feedbackStep), SkillId(std::move(skillId)) {}
};

struct GrantSpecialBuffEffect : BaseTimedEffect {
  static constexpr EEffectKind OwnKind = EEffectKind::GrantSpecialBuffEffect;
  std::string VfxName, BuffStackIcon, BuffStackSideIcon;  // for the view
  std::string SkillId;
  Tag SkillTag;  // on its bearer as often as the buff

  GrantSpecialBuffEffect(std::string skillId, EffectDuration duration, CustomFloat chance, ETargetType targetType,
                         int32_t feedbackStep, std::string vfxName, std::string buffStackIcon,
                         std::string buffStackSideIcon)
      : BaseTimedEffect(OwnKind, duration, chance, targetType, feedbackStep),
        VfxName(std::move(vfxName)),
        BuffStackIcon(std::move(buffStackIcon)),
        BuffStackSideIcon(std::move(buffStackSideIcon)),
        SkillId(std::move(skillId)),
        SkillTag(SkillId + "_active") {}
};

struct RemoveSkillEffect : BaseInstantEffect {
  static constexpr EEffectKind OwnKind = EEffectKind::RemoveSkillEffect;
  std::string SkillId;

  RemoveSkillEffect(std::string skillId, CustomFloat chance, ETargetType targetType, int32_t feedbackStep)
      : BaseInstantEffect(OwnKind, chance, targetType, feedbackStep), SkillId(std::move(skillId)) {}
};

struct RemoveBossBuffEffect : BaseInstantEffect {
  static constexpr EEffectKind OwnKind = EEffectKind::RemoveBossBuffEffect;
  std::string SkillId;

  RemoveBossBuffEffect(std::string skillId, CustomFloat chance, ETargetType targetType, int32_t feedbackStep)
      : BaseInstantEffect(OwnKind, chance, targetType, feedbackStep), SkillId(std::move(skillId)) {}
};

struct RemoveSpecialBuffEffect : BaseInstantEffect {
  static constexpr EEffectKind OwnKind = EEffectKind::RemoveSpecialBuffEffect;
  std::string SkillId;
  Tag SkillTag;

  RemoveSpecialBuffEffect(std::string skillId, CustomFloat chance, ETargetType targetType, int32_t feedbackStep)
      : BaseInstantEffect(OwnKind, chance, targetType, feedbackStep),
        SkillId(std::move(skillId)),
        SkillTag(SkillId + "_active") {}
};

struct GrantTagEffect : BaseTimedEffect {
  static constexpr EEffectKind OwnKind = EEffectKind::GrantTagEffect;
  int32_t Count;

  GrantTagEffect(std::vector<Tag> tags, int32_t count, EffectDuration duration, CustomFloat chance,
                 ETargetType targetType, int32_t feedbackStep)
      : BaseTimedEffect(OwnKind, duration, chance, targetType, feedbackStep),
        Count(count),
        _appliedTags(std::move(tags)) {
    AppliedTags = _appliedTags;
  }

 private:
  std::vector<Tag> _appliedTags;
};

struct RemoveTagEffect : BaseInstantEffect {
  static constexpr EEffectKind OwnKind = EEffectKind::RemoveTagEffect;
  std::vector<Tag> RemovableTags;
  int32_t Count;

  RemoveTagEffect(std::vector<Tag> tags, int32_t count, CustomFloat chance, ETargetType targetType,
                  int32_t feedbackStep)
      : BaseInstantEffect(OwnKind, chance, targetType, feedbackStep), RemovableTags(std::move(tags)), Count(count) {}
};

struct StackSkillsEffect : BaseInstantEffect {
  static constexpr EEffectKind OwnKind = EEffectKind::StackSkillsEffect;
  std::vector<std::string> SkillsToStack;
  bool ActiveOnly;

  StackSkillsEffect(std::vector<std::string> skillsToStack, bool activeOnly, CustomFloat chance, ETargetType targetType,
                    int32_t feedbackStep)
      : BaseInstantEffect(OwnKind, chance, targetType, feedbackStep),
        SkillsToStack(std::move(skillsToStack)),
        ActiveOnly(activeOnly) {}
};

struct UnstackSkillsEffect : BaseInstantEffect {
  static constexpr EEffectKind OwnKind = EEffectKind::UnstackSkillsEffect;

  UnstackSkillsEffect(CustomFloat chance, ETargetType targetType, int32_t feedbackStep)
      : BaseInstantEffect(OwnKind, chance, targetType, feedbackStep) {}
};

struct AssistEffect : BaseInstantEffect {  // its targets are those who assist
  static constexpr EEffectKind OwnKind = EEffectKind::AssistEffect;
  CustomFloat Power;
  ETargetType AssistantTargetType;  // whom they attack

  AssistEffect(CustomFloat power, CustomFloat chance, ETargetType targetType, ETargetType assistantTargetType,
               int32_t feedbackStep)
      : BaseInstantEffect(OwnKind, chance, targetType, feedbackStep),
        Power(power),
        AssistantTargetType(assistantTargetType) {}
};

struct UseSkillEffect : BaseInstantEffect {
  static constexpr EEffectKind OwnKind = EEffectKind::UseSkillEffect;
  std::string SkillId;

  UseSkillEffect(std::string skillId, CustomFloat chance, ETargetType targetType, int32_t feedbackStep)
      : BaseInstantEffect(OwnKind, chance, targetType, feedbackStep), SkillId(std::move(skillId)) {}
};

struct ScorePointsEffect : BaseInstantEffect {
  static constexpr EEffectKind OwnKind = EEffectKind::ScorePointsEffect;
  std::string RelatedSkill;
  CustomFloat Power;

  ScorePointsEffect(CustomFloat power, std::string relatedSkill, CustomFloat chance, ETargetType targetType,
                    int32_t feedbackStep)
      : BaseInstantEffect(OwnKind, chance, targetType, feedbackStep),
        RelatedSkill(std::move(relatedSkill)),
        Power(power) {}
};

struct BattleAchievementCompleteEffect : BaseInstantEffect {
  static constexpr EEffectKind OwnKind = EEffectKind::BattleAchievementCompleteEffect;
  std::string RelatedSkill;

  BattleAchievementCompleteEffect(std::string relatedSkill, CustomFloat chance, ETargetType targetType,
                                  int32_t feedbackStep)
      : BaseInstantEffect(OwnKind, chance, targetType, feedbackStep), RelatedSkill(std::move(relatedSkill)) {}
};

struct AmbianceEffect : BaseInstantEffect {
  static constexpr EEffectKind OwnKind = EEffectKind::AmbianceEffect;
  std::string Ambiance;

  AmbianceEffect(std::string ambiance, CustomFloat chance, ETargetType targetType, int32_t feedbackStep)
      : BaseInstantEffect(OwnKind, chance, targetType, feedbackStep), Ambiance(std::move(ambiance)) {}
};

struct GrantExtraActionEffect : BaseInstantEffect {
  static constexpr EEffectKind OwnKind = EEffectKind::GrantExtraActionEffect;
  int32_t ActionsToGrant;

  GrantExtraActionEffect(int32_t actionsToGrant, CustomFloat chance, ETargetType targetType, int32_t feedbackStep)
      : BaseInstantEffect(OwnKind, chance, targetType, feedbackStep), ActionsToGrant(actionsToGrant) {}
};

// Only for the eye. The view's first parameter is the parameter text, its second the power text.
struct VisualVadovEffect : BaseEffect {
  static constexpr EEffectKind OwnKind = EEffectKind::VisualVadovEffect;
  std::string EffectName, Parameter1, Parameter2;

  VisualVadovEffect(std::string effectName, std::string powerData, std::string parameterData, CustomFloat chance,
                    ETargetType targetType, int32_t feedbackStep)
      : BaseEffect(OwnKind, chance, targetType, feedbackStep),
        EffectName(std::move(effectName)),
        Parameter1(std::move(parameterData)),
        Parameter2(std::move(powerData)) {}
};

}  // namespace Quib::Battle
