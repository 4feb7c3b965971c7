#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "source/Battle/Common/BattlePooledList.h"
#include "source/Battle/Skills/Effects.h"

// What happened in a battle, one record for each thing, in the order in which it happened. Conditions, scores,
// achievements and the view read nothing else of an effect's result. They lie in the battle's arena: texts and tags in
// them belong to their effects. Make them with VadovContext::AddOutcome.

namespace Quib::Battle {

class VadovCharacter;
class ActiveStatusEffect;

ENUM(EOutcomeKind, AbsoluteResistVadovEffectOutcome, AOEDealsDamageOutcome, AOETakesDamageOutcome, AmbianceOutcome,
     AssistOutcome, BattleAchievementCompleteOutcome, ChangeStatOutcome, ChangeHealthStatOutcome,
     ChangeStatByStatusEffectOutcome, ChangeTurnMeterOutcome, ChangeTurnMeterIncreasedOutcome,
     ChangeTurnMeterReducedOutcome, ConvertStatusOutcome, CounterOutcome, DamageOutcome, DamageOverTimeOutcome,
     DebuffAbsoluteResistStatusEffectOutcome, DebuffAccuracyStatusEffectOutcome, DebuffResistStatusEffectOutcome,
     DecreaseCooldownOutcome, DodgeOutcome, EndAssistOutcome, GrantBossBuffOutcome, GrantVadovEffectResistanceOutcome,
     GrantSkillOutcome, GrantSpecialBuffOutcome, GrantStatusEffectResistanceOutcome, HealOutcome, HealOverTimeOutcome,
     ImmunityOutcome, KnockoutOutcome, MissOutcome, RemoveBossBuffOutcome, RemoveSkillOutcome, RemoveSpecialBuffOutcome,
     RemoveStatusOutcome, ResistVadovEffectOutcome, ReviveOutcome, RunAssistSkillOutcome, ScorePointsOutcome,
     ScrambleEffectOutcome, StatusEffectAddOutcome, StatusEffectEndedOutcome, StealStatusOutcome, StealGainsOutcome,
     StealLosesOutcome, SturdyOutcome, UseSkillOutcome, VisualEffectOutcome, ReceiveTagOutcome, RemoveTagOutcome,
     ExpireTagOutcome, ConvertTagOutcome, ScoreOutcome, BattleAchievementOutcome)

// A set of outcome classes, one bit each.
using OutcomeKinds = uint64_t;
template <class... E>
constexpr OutcomeKinds KindsOf(E... kinds) {
  return ((OutcomeKinds(1) << int32_t(kinds)) | ... | OutcomeKinds(0));
}

struct BaseEffectOutcome {
  static constexpr OutcomeKinds Kinds = ~OutcomeKinds(0);
  EOutcomeKind Kind;
  int32_t FeedbackStep;                 // of the effect, 1 without one
  const BaseEffect* OriginatingEffect;  // may be null
  VadovCharacter* Perpetrator;
  VadovCharacter* Target;

  bool IsAny(OutcomeKinds kinds) const { return (KindsOf(Kind) & kinds) != 0; }
  template <class T>
  T* As() {  // also as one of its base classes
    return IsAny(T::Kinds) ? static_cast<T*>(this) : nullptr;
  }
  template <class T>
  const T* As() const {
    return IsAny(T::Kinds) ? static_cast<const T*>(this) : nullptr;
  }
  std::string ToString() const;  // for logs

 protected:
  BaseEffectOutcome(EOutcomeKind kind, const BaseEffect* effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : Kind(kind),
        FeedbackStep(effect ? effect->FeedbackStep : 1),
        OriginatingEffect(effect),
        Perpetrator(&perpetrator),
        Target(&target) {}
};

using OutcomeList = BattlePooledList<BaseEffectOutcome*>;
using OutcomeView = std::span<BaseEffectOutcome* const>;
inline OutcomeKinds KindsIn(OutcomeView outcomes) {
  OutcomeKinds kinds = 0;
  for (const BaseEffectOutcome* outcome : outcomes) kinds |= KindsOf(outcome->Kind);
  return kinds;
}

template <EOutcomeKind K>
struct OutcomeOf : BaseEffectOutcome {
  static constexpr OutcomeKinds Kinds = KindsOf(K);
  OutcomeOf(const BaseEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : BaseEffectOutcome(K, &effect, perpetrator, target) {}
};

// A fighter's health before and after. The time after is the time of construction: change the health first.
struct IHealthChangeOutcome : BaseEffectOutcome {
  static constexpr OutcomeKinds Kinds =
      KindsOf(EOutcomeKind::ChangeHealthStatOutcome, EOutcomeKind::DamageOutcome, EOutcomeKind::DamageOverTimeOutcome,
              EOutcomeKind::HealOutcome, EOutcomeKind::HealOverTimeOutcome);
  int32_t PreviousHealth;
  int32_t CurrentHealth;
  CustomFloat PreviousHealthPercent;
  CustomFloat CurrentHealthPercent;

 protected:
  IHealthChangeOutcome(EOutcomeKind kind, int32_t previousHealth, CustomFloat previousHealthPercent,
                       const BaseEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target);
};

struct DamageOutcome : IHealthChangeOutcome {
  static constexpr OutcomeKinds Kinds = KindsOf(EOutcomeKind::DamageOutcome);
  int32_t Delta;
  CustomFloat DeltaPercent;
  bool IsCriticalHit;
  bool Invisible;
  bool IsPercentDamage;
  CustomFloat AttackerBaseAttack, AttackerCurrentAttack, DefenderCurrentDefense;
  CustomFloat SkillPower;
  CustomFloat VariantAttackPower;  // of a percent damage: the share after its variance

  DamageOutcome(int32_t damageDealt, bool isCriticalHit, int32_t previousHealth, CustomFloat previousHealthPercent,
                CustomFloat variantAttackPower, const DamageEffect& effect, VadovCharacter& perpetrator,
                VadovCharacter& target);
};

struct DamageOverTimeOutcome : IHealthChangeOutcome {
  static constexpr OutcomeKinds Kinds = KindsOf(EOutcomeKind::DamageOverTimeOutcome);
  int32_t Damage;

  DamageOverTimeOutcome(int32_t previousHealth, CustomFloat previousHealthPercent, const BaseEffect& effect,
                        VadovCharacter& perpetrator, VadovCharacter& target, int32_t damage)
      : IHealthChangeOutcome(EOutcomeKind::DamageOverTimeOutcome, previousHealth, previousHealthPercent, effect,
                             perpetrator, target),
        Damage(damage) {}
};

struct HealOutcome : IHealthChangeOutcome {
  static constexpr OutcomeKinds Kinds = KindsOf(EOutcomeKind::HealOutcome);
  int32_t HealAmount;

  HealOutcome(int32_t healAmount, int32_t previousHealth, CustomFloat previousHealthPercent, const BaseEffect& effect,
              VadovCharacter& perpetrator, VadovCharacter& target)
      : IHealthChangeOutcome(EOutcomeKind::HealOutcome, previousHealth, previousHealthPercent, effect, perpetrator,
                             target),
        HealAmount(healAmount) {}
};

struct HealOverTimeOutcome : IHealthChangeOutcome {
  static constexpr OutcomeKinds Kinds = KindsOf(EOutcomeKind::HealOverTimeOutcome);
  CustomFloat HealPower;
  int32_t HealAmount;

  HealOverTimeOutcome(int32_t previousHealth, CustomFloat previousHealthPercent, const BaseEffect& effect,
                      VadovCharacter& perpetrator, VadovCharacter& target, CustomFloat healPower, int32_t healAmount)
      : IHealthChangeOutcome(EOutcomeKind::HealOverTimeOutcome, previousHealth, previousHealthPercent, effect,
                             perpetrator, target),
        HealPower(healPower),
        HealAmount(healAmount) {}
};

// What a change did to a stat: its base value, and its current value before and after.
struct StatChange {
  ECharacterStat Stat;
  EChangeStatMethod Method;
  CustomFloat Amount;
  CustomFloat BaseValue, InitialValue, CurrentValue;
  CustomFloat Delta() const { return CurrentValue - InitialValue; }
};

struct ChangeStatOutcome : OutcomeOf<EOutcomeKind::ChangeStatOutcome>, StatChange {
  ChangeStatOutcome(const ChangeStatEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target,
                    CustomFloat baseValue, CustomFloat initialValue, CustomFloat currentValue);
};

struct ChangeHealthStatOutcome : IHealthChangeOutcome, StatChange {
  static constexpr OutcomeKinds Kinds = KindsOf(EOutcomeKind::ChangeHealthStatOutcome);
  ChangeHealthStatOutcome(int32_t previousHealth, CustomFloat previousHealthPercent, const ChangeStatEffect& effect,
                          VadovCharacter& perpetrator, VadovCharacter& target, int32_t baseValue, int32_t initialValue,
                          int32_t currentValue);
};

struct ChangeStatByStatusEffectOutcome : OutcomeOf<EOutcomeKind::ChangeStatByStatusEffectOutcome>, StatChange {
  ChangeStatByStatusEffectOutcome(const StatusEffectUnit& effect, VadovCharacter& perpetrator, VadovCharacter& target,
                                  ECharacterStat stat, EChangeStatMethod method, CustomFloat amount, bool isRemoving,
                                  CustomFloat baseValue, CustomFloat initialValue, CustomFloat currentValue)
      : OutcomeOf(effect, perpetrator, target),
        StatChange{stat, method, isRemoving ? -amount : amount, baseValue, initialValue, currentValue} {}
};

struct ChangeTurnMeterOutcome : BaseEffectOutcome {
  static constexpr OutcomeKinds Kinds =
      KindsOf(EOutcomeKind::ChangeTurnMeterOutcome, EOutcomeKind::ChangeTurnMeterIncreasedOutcome,
              EOutcomeKind::ChangeTurnMeterReducedOutcome);
  CustomFloat From, To;
  uint32_t Order;  // of creation, in this thread

  ChangeTurnMeterOutcome(const BaseEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target,
                         CustomFloat from, CustomFloat to, EOutcomeKind kind = EOutcomeKind::ChangeTurnMeterOutcome);
};
struct ChangeTurnMeterIncreasedOutcome : ChangeTurnMeterOutcome {
  static constexpr OutcomeKinds Kinds = KindsOf(EOutcomeKind::ChangeTurnMeterIncreasedOutcome);
  ChangeTurnMeterIncreasedOutcome(const BaseEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target,
                                  CustomFloat from, CustomFloat to)
      : ChangeTurnMeterOutcome(effect, perpetrator, target, from, to, EOutcomeKind::ChangeTurnMeterIncreasedOutcome) {}
};
struct ChangeTurnMeterReducedOutcome : ChangeTurnMeterOutcome {
  static constexpr OutcomeKinds Kinds = KindsOf(EOutcomeKind::ChangeTurnMeterReducedOutcome);
  ChangeTurnMeterReducedOutcome(const BaseEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target,
                                CustomFloat from, CustomFloat to)
      : ChangeTurnMeterOutcome(effect, perpetrator, target, from, to, EOutcomeKind::ChangeTurnMeterReducedOutcome) {}
};

struct DodgeOutcome : OutcomeOf<EOutcomeKind::DodgeOutcome> {
  using OutcomeOf::OutcomeOf;
};
struct ImmunityOutcome : OutcomeOf<EOutcomeKind::ImmunityOutcome> {
  using OutcomeOf::OutcomeOf;
};
struct KnockoutOutcome : OutcomeOf<EOutcomeKind::KnockoutOutcome> {
  using OutcomeOf::OutcomeOf;
};
struct MissOutcome : OutcomeOf<EOutcomeKind::MissOutcome> {
  using OutcomeOf::OutcomeOf;
};
struct SturdyOutcome : OutcomeOf<EOutcomeKind::SturdyOutcome> {
  using OutcomeOf::OutcomeOf;
};

// Both sides of a hit that aimed at all enemies.
struct AOEDealsDamageOutcome : OutcomeOf<EOutcomeKind::AOEDealsDamageOutcome> {
  using OutcomeOf::OutcomeOf;
  bool Consumed = false;  // the passives have seen it
};
struct AOETakesDamageOutcome : OutcomeOf<EOutcomeKind::AOETakesDamageOutcome> {
  using OutcomeOf::OutcomeOf;
  bool Consumed = false;
};

struct CounterOutcome : BaseEffectOutcome {  // perpetrator: who strikes back
  static constexpr OutcomeKinds Kinds = KindsOf(EOutcomeKind::CounterOutcome);
  bool ExecutedCounter = false;

  CounterOutcome(VadovCharacter& perpetrator, VadovCharacter& target)
      : BaseEffectOutcome(EOutcomeKind::CounterOutcome, nullptr, perpetrator, target) {}
};

struct AssistOutcome : OutcomeOf<EOutcomeKind::AssistOutcome> {  // target: who assists
  ETargetType AssistantTargetType;
  CustomFloat Power;

  AssistOutcome(const BaseEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target,
                ETargetType assistantTargetType, CustomFloat power)
      : OutcomeOf(effect, perpetrator, target), AssistantTargetType(assistantTargetType), Power(power) {}
};
struct RunAssistSkillOutcome : OutcomeOf<EOutcomeKind::RunAssistSkillOutcome> {
  CustomFloat Power;

  RunAssistSkillOutcome(const BaseEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target,
                        CustomFloat power)
      : OutcomeOf(effect, perpetrator, target), Power(power) {}
};
struct EndAssistOutcome : OutcomeOf<EOutcomeKind::EndAssistOutcome> {
  CustomFloat Power;

  EndAssistOutcome(const BaseEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target, CustomFloat power)
      : OutcomeOf(effect, perpetrator, target), Power(power) {}
};

struct ReviveOutcome : OutcomeOf<EOutcomeKind::ReviveOutcome> {
  int32_t CurrentHealth, MaxHealth;

  ReviveOutcome(int32_t currentHealth, int32_t maxHealth, const BaseEffect& effect, VadovCharacter& perpetrator,
                VadovCharacter& target)
      : OutcomeOf(effect, perpetrator, target), CurrentHealth(currentHealth), MaxHealth(maxHealth) {}
};

struct ResistVadovEffectOutcome : OutcomeOf<EOutcomeKind::ResistVadovEffectOutcome> {
  EVadovEffectResist ResistedVadovEffect;

  ResistVadovEffectOutcome(EVadovEffectResist resistedVadovEffect, const BaseEffect& effect,
                           VadovCharacter& perpetrator, VadovCharacter& target)
      : OutcomeOf(effect, perpetrator, target), ResistedVadovEffect(resistedVadovEffect) {}
};
struct AbsoluteResistVadovEffectOutcome : OutcomeOf<EOutcomeKind::AbsoluteResistVadovEffectOutcome> {
  EVadovEffectResist ResistedVadovEffect;

  AbsoluteResistVadovEffectOutcome(EVadovEffectResist resistedVadovEffect, const BaseEffect& effect,
                                   VadovCharacter& perpetrator, VadovCharacter& target)
      : OutcomeOf(effect, perpetrator, target), ResistedVadovEffect(resistedVadovEffect) {}
};
struct DebuffResistStatusEffectOutcome : OutcomeOf<EOutcomeKind::DebuffResistStatusEffectOutcome> {
  EStatusEffectType ResistedStatusEffect;

  DebuffResistStatusEffectOutcome(EStatusEffectType resistedStatusEffect, const BaseEffect& effect,
                                  VadovCharacter& perpetrator, VadovCharacter& target)
      : OutcomeOf(effect, perpetrator, target), ResistedStatusEffect(resistedStatusEffect) {}
};
struct DebuffAbsoluteResistStatusEffectOutcome : OutcomeOf<EOutcomeKind::DebuffAbsoluteResistStatusEffectOutcome> {
  EStatusEffectType ResistedStatusEffect;

  DebuffAbsoluteResistStatusEffectOutcome(EStatusEffectType resistedStatusEffect, const BaseEffect& effect,
                                          VadovCharacter& perpetrator, VadovCharacter& target)
      : OutcomeOf(effect, perpetrator, target), ResistedStatusEffect(resistedStatusEffect) {}
};
// The perpetrator's accuracy broke the target's resistance.
struct DebuffAccuracyStatusEffectOutcome : OutcomeOf<EOutcomeKind::DebuffAccuracyStatusEffectOutcome> {
  EStatusEffectType AccuracyStatusEffect;

  DebuffAccuracyStatusEffectOutcome(EStatusEffectType accuracyStatusEffect, const BaseEffect& effect,
                                    VadovCharacter& perpetrator, VadovCharacter& target)
      : OutcomeOf(effect, perpetrator, target), AccuracyStatusEffect(accuracyStatusEffect) {}
};

struct StatusEffectAddOutcome : OutcomeOf<EOutcomeKind::StatusEffectAddOutcome> {
  EStatusEffectType StatusEffectType;
  int32_t Duration;                // ticks left
  EActiveEffectEvent SourceEvent;  // Apply, Convert or Scramble

  StatusEffectAddOutcome(const StatusEffectUnit& effect, int32_t duration, VadovCharacter& perpetrator,
                         VadovCharacter& target, EActiveEffectEvent sourceEvent)
      : OutcomeOf(effect, perpetrator, target),
        StatusEffectType(effect.StatusEffectType),
        Duration(duration),
        SourceEvent(sourceEvent) {}
};
struct StatusEffectEndedOutcome : OutcomeOf<EOutcomeKind::StatusEffectEndedOutcome> {
  EStatusEffectType StatusEffectType;

  StatusEffectEndedOutcome(const StatusEffectUnit& effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : OutcomeOf(effect, perpetrator, target), StatusEffectType(effect.StatusEffectType) {}
};
struct RemoveStatusOutcome : OutcomeOf<EOutcomeKind::RemoveStatusOutcome> {
  EStatusEffectType StatusEffectType;

  RemoveStatusOutcome(const StatusEffectUnit& effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : OutcomeOf(effect, perpetrator, target), StatusEffectType(effect.StatusEffectType) {}
};
struct ConvertStatusOutcome : OutcomeOf<EOutcomeKind::ConvertStatusOutcome> {
  bool HasResistedEffect;  // there was nothing to convert

  ConvertStatusOutcome(const BaseEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target,
                       bool hasResistedEffect)
      : OutcomeOf(effect, perpetrator, target), HasResistedEffect(hasResistedEffect) {}
};

struct StealStatusOutcome : BaseEffectOutcome {
  static constexpr OutcomeKinds Kinds =
      KindsOf(EOutcomeKind::StealStatusOutcome, EOutcomeKind::StealGainsOutcome, EOutcomeKind::StealLosesOutcome);
  EStatusEffectType StatusEffectType;

  StealStatusOutcome(const StatusEffectUnit& effect, VadovCharacter& perpetrator, VadovCharacter& target,
                     EOutcomeKind kind = EOutcomeKind::StealStatusOutcome)
      : BaseEffectOutcome(kind, &effect, perpetrator, target), StatusEffectType(effect.StatusEffectType) {}
};
struct StealGainsOutcome : StealStatusOutcome {
  static constexpr OutcomeKinds Kinds = KindsOf(EOutcomeKind::StealGainsOutcome);
  StealGainsOutcome(const StatusEffectUnit& effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : StealStatusOutcome(effect, perpetrator, target, EOutcomeKind::StealGainsOutcome) {}
};
struct StealLosesOutcome : StealStatusOutcome {
  static constexpr OutcomeKinds Kinds = KindsOf(EOutcomeKind::StealLosesOutcome);
  StealLosesOutcome(const StatusEffectUnit& effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : StealStatusOutcome(effect, perpetrator, target, EOutcomeKind::StealLosesOutcome) {}
};

struct ScrambleEffectOutcome : OutcomeOf<EOutcomeKind::ScrambleEffectOutcome> {  // perpetrator: who gave it away
  EStatusEffectType ScrambledStatusEffect;
  EffectDuration Duration;

  ScrambleEffectOutcome(const ActiveStatusEffect& activeEffect, const ScrambleEffect& effect,
                        VadovCharacter& perpetrator, VadovCharacter& target);
};

struct GrantStatusEffectResistanceOutcome : OutcomeOf<EOutcomeKind::GrantStatusEffectResistanceOutcome> {
  EStatusEffectType StatusEffectType;
  CustomFloat ResistPower;

  GrantStatusEffectResistanceOutcome(EStatusEffectType statusEffectType, CustomFloat resistPower,
                                     const BaseEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : OutcomeOf(effect, perpetrator, target), StatusEffectType(statusEffectType), ResistPower(resistPower) {}
};
struct GrantVadovEffectResistanceOutcome : OutcomeOf<EOutcomeKind::GrantVadovEffectResistanceOutcome> {
  EVadovEffectResist VadovEffectResist;
  CustomFloat ResistPower;

  GrantVadovEffectResistanceOutcome(EVadovEffectResist vadovEffectResist, CustomFloat resistPower,
                                    const BaseEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : OutcomeOf(effect, perpetrator, target), VadovEffectResist(vadovEffectResist), ResistPower(resistPower) {}
};

struct DecreaseCooldownOutcome : OutcomeOf<EOutcomeKind::DecreaseCooldownOutcome> {
  std::string_view SkillId;  // the name of the skill that was reduced
  bool IsWarmup;

  DecreaseCooldownOutcome(std::string_view skillId, const DecreaseCooldownEffect& effect, VadovCharacter& perpetrator,
                          VadovCharacter& target)
      : OutcomeOf(effect, perpetrator, target), SkillId(skillId), IsWarmup(effect.IsWarmup) {}
};

struct GrantSkillOutcome : OutcomeOf<EOutcomeKind::GrantSkillOutcome> {
  std::string_view SkillId;

  GrantSkillOutcome(const GrantSkillEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : OutcomeOf(effect, perpetrator, target), SkillId(effect.SkillId) {}
};
struct GrantBossBuffOutcome : OutcomeOf<EOutcomeKind::GrantBossBuffOutcome> {
  std::string_view SkillId, SkillVersion;

  GrantBossBuffOutcome(const GrantBossBuffEffect& effect, std::string_view skillVersion, VadovCharacter& perpetrator,
                       VadovCharacter& target)
      : OutcomeOf(effect, perpetrator, target), SkillId(effect.SkillId), SkillVersion(skillVersion) {}
};
struct GrantSpecialBuffOutcome : OutcomeOf<EOutcomeKind::GrantSpecialBuffOutcome> {
  std::string_view SkillId, SkillVersion, VfxName, BuffStackIcon, BuffStackSideIcon;

  GrantSpecialBuffOutcome(const GrantSpecialBuffEffect& effect, std::string_view skillVersion,
                          VadovCharacter& perpetrator, VadovCharacter& target)
      : OutcomeOf(effect, perpetrator, target),
        SkillId(effect.SkillId),
        SkillVersion(skillVersion),
        VfxName(effect.VfxName),
        BuffStackIcon(effect.BuffStackIcon),
        BuffStackSideIcon(effect.BuffStackSideIcon) {}
};
// The three removals come from a grant that ends and from an effect that removes.
struct RemoveSkillOutcome : OutcomeOf<EOutcomeKind::RemoveSkillOutcome> {
  std::string_view SkillId;

  RemoveSkillOutcome(std::string_view skillId, const BaseEffect& effect, VadovCharacter& perpetrator,
                     VadovCharacter& target)
      : OutcomeOf(effect, perpetrator, target), SkillId(skillId) {}
};
struct RemoveBossBuffOutcome : OutcomeOf<EOutcomeKind::RemoveBossBuffOutcome> {
  std::string_view SkillId;

  RemoveBossBuffOutcome(std::string_view skillId, const BaseEffect& effect, VadovCharacter& perpetrator,
                        VadovCharacter& target)
      : OutcomeOf(effect, perpetrator, target), SkillId(skillId) {}
};
struct RemoveSpecialBuffOutcome : OutcomeOf<EOutcomeKind::RemoveSpecialBuffOutcome> {
  std::string_view SkillId;

  RemoveSpecialBuffOutcome(std::string_view skillId, const BaseEffect& effect, VadovCharacter& perpetrator,
                           VadovCharacter& target)
      : OutcomeOf(effect, perpetrator, target), SkillId(skillId) {}
};

struct UseSkillOutcome : OutcomeOf<EOutcomeKind::UseSkillOutcome> {
  std::string_view SkillId;

  UseSkillOutcome(const UseSkillEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : OutcomeOf(effect, perpetrator, target), SkillId(effect.SkillId) {}
};
struct ScorePointsOutcome : OutcomeOf<EOutcomeKind::ScorePointsOutcome> {
  std::string_view RelatedSkill;
  CustomFloat Power;

  ScorePointsOutcome(const ScorePointsEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : OutcomeOf(effect, perpetrator, target), RelatedSkill(effect.RelatedSkill), Power(effect.Power) {}
};
struct BattleAchievementCompleteOutcome : OutcomeOf<EOutcomeKind::BattleAchievementCompleteOutcome> {
  std::string_view RelatedSkill;

  BattleAchievementCompleteOutcome(const BattleAchievementCompleteEffect& effect, VadovCharacter& perpetrator,
                                   VadovCharacter& target)
      : OutcomeOf(effect, perpetrator, target), RelatedSkill(effect.RelatedSkill) {}
};
struct AmbianceOutcome : OutcomeOf<EOutcomeKind::AmbianceOutcome> {
  std::string_view Ambiance;

  AmbianceOutcome(const AmbianceEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : OutcomeOf(effect, perpetrator, target), Ambiance(effect.Ambiance) {}
};
struct VisualEffectOutcome : OutcomeOf<EOutcomeKind::VisualEffectOutcome> {
  std::string_view EffectName, Parameter1, Parameter2;

  VisualEffectOutcome(const VisualVadovEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : OutcomeOf(effect, perpetrator, target),
        EffectName(effect.EffectName),
        Parameter1(effect.Parameter1),
        Parameter2(effect.Parameter2) {}
};

// Tags that came or went. An expired tag is lost but nobody removed it; a conversion removes, loses and receives.
struct TagOutcome : BaseEffectOutcome {
  static constexpr OutcomeKinds LoseTag =
      KindsOf(EOutcomeKind::ExpireTagOutcome, EOutcomeKind::RemoveTagOutcome, EOutcomeKind::ConvertTagOutcome);
  static constexpr OutcomeKinds RemoveTag = KindsOf(EOutcomeKind::RemoveTagOutcome, EOutcomeKind::ConvertTagOutcome);
  static constexpr OutcomeKinds ReceiveTag = KindsOf(EOutcomeKind::ReceiveTagOutcome, EOutcomeKind::ConvertTagOutcome);
  static constexpr OutcomeKinds Kinds = LoseTag | ReceiveTag;
  std::span<const Tag> LostTags, ReceivedTags;

 protected:
  TagOutcome(EOutcomeKind kind, std::span<const Tag> lostTags, std::span<const Tag> receivedTags,
             const BaseEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : BaseEffectOutcome(kind, &effect, perpetrator, target), LostTags(lostTags), ReceivedTags(receivedTags) {}
};
struct ReceiveTagOutcome : TagOutcome {
  static constexpr OutcomeKinds Kinds = KindsOf(EOutcomeKind::ReceiveTagOutcome);
  ReceiveTagOutcome(std::span<const Tag> tags, const BaseEffect& effect, VadovCharacter& perpetrator,
                    VadovCharacter& target)
      : TagOutcome(EOutcomeKind::ReceiveTagOutcome, {}, tags, effect, perpetrator, target) {}
  ReceiveTagOutcome(const BaseTimedEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : ReceiveTagOutcome(effect.AppliedTags, effect, perpetrator, target) {}
};
struct RemoveTagOutcome : TagOutcome {
  static constexpr OutcomeKinds Kinds = KindsOf(EOutcomeKind::RemoveTagOutcome);
  RemoveTagOutcome(std::span<const Tag> tags, const BaseEffect& effect, VadovCharacter& perpetrator,
                   VadovCharacter& target)
      : TagOutcome(EOutcomeKind::RemoveTagOutcome, tags, {}, effect, perpetrator, target) {}
  RemoveTagOutcome(const BaseTimedEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : RemoveTagOutcome(effect.AppliedTags, effect, perpetrator, target) {}
};
struct ExpireTagOutcome : TagOutcome {
  static constexpr OutcomeKinds Kinds = KindsOf(EOutcomeKind::ExpireTagOutcome);
  ExpireTagOutcome(const BaseTimedEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : TagOutcome(EOutcomeKind::ExpireTagOutcome, effect.AppliedTags, {}, effect, perpetrator, target) {}
};
struct ConvertTagOutcome : TagOutcome {
  static constexpr OutcomeKinds Kinds = KindsOf(EOutcomeKind::ConvertTagOutcome);
  ConvertTagOutcome(const BaseTimedEffect& removedEffect, const BaseTimedEffect& addedEffect,
                    VadovCharacter& perpetrator, VadovCharacter& target)
      : TagOutcome(EOutcomeKind::ConvertTagOutcome, removedEffect.AppliedTags, addedEffect.AppliedTags, removedEffect,
                   perpetrator, target) {}
};

}  // namespace Quib::Battle
