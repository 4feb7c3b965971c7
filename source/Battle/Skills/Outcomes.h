/*
 * Defines a family of tagged records without virtual functions. Each constructor stores a Kind,
 * each type has a static mask Kinds of the kinds it stands for, and As compares the two before it
 * casts. OutcomeOf, HealthChangeOf, StatusOutcomeOf and SkillOutcomeOf tie a type to a single
 * kind; bases that cover several kinds list them by hand. Constructors copy what the effect and
 * the fighters can tell, and the creator sets the remaining fields afterwards. For a health
 * change, take a HealthBefore, change the health, then build the record.
 */
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "source/Battle/Common/BattlePooledList.h"
#include "source/Battle/Skills/Effects.h"
#include "source/Battle/Skills/OutcomeKinds.h"

// Records of what happens in a battle, in the order in which it happens. Conditions, scores, achievements and the view
// read them. They are allocated in the battle's arena, and refer to texts and tags of their effects. Create them with
// VadovContext::AddOutcome.

namespace Quib::Battle {

// Declared only, as this header needs no more than pointers and references to them. Constructors
// that read their members are in Outcomes.cpp.
class VadovCharacter;
class ActiveStatusEffect;

// The number of each kind is its bit position in OutcomeKinds, which has 64 bits. There are 55
// kinds now; a value of 64 or more could not be shifted into the mask. A new kind also needs a
// case in BaseEffectOutcome::ToString, and an entry in the Kinds of each base that covers it.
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

struct BaseEffectOutcome {
  // All bits set, so As to this base works for every record. Derived types hide it with their own
  // mask; one that didn't would inherit a mask that is too wide, and As would cast foreign records
  // to it.
  static constexpr OutcomeKinds Kinds = ~OutcomeKinds(0);
  // The only mark of the concrete type at run time. It has to match the type that was really
  // built, since As relies on it for an unchecked cast.
  EOutcomeKind Kind;
  int32_t FeedbackStep;                 // of the effect, 1 without one
  // CounterOutcome passes null. Types built on OutcomeOf take their effect by reference and so
  // have one.
  const BaseEffect* OriginatingEffect;  // may be null
  // Both fighters come from references, so neither pointer is null. The record doesn't own them.
  VadovCharacter* Perpetrator;
  VadovCharacter* Target;

  // True if the record's single bit is in the set; an empty set gives false.
  bool IsAny(OutcomeKinds kinds) const { return (KindsOf(Kind) & kinds) != 0; }
  template <class T>
  T* As() {  // also as one of its base classes
    // Null if the kind isn't in T's mask. A StealGainsOutcome can be had as StealGainsOutcome or
    // StealStatusOutcome, but asking for StealLosesOutcome gives null.
    return IsAny(T::Kinds) ? static_cast<T*>(this) : nullptr;
  }
  template <class T>
  const T* As() const {
    return IsAny(T::Kinds) ? static_cast<const T*>(this) : nullptr;
  }
  std::string ToString() const;  // for logs

 protected:
  // Protected, so that a record is built through a derived type that knows its kind.
  BaseEffectOutcome(EOutcomeKind kind, const BaseEffect* effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : Kind(kind),
        FeedbackStep(effect ? effect->FeedbackStep : 1),
        OriginatingEffect(effect),
        Perpetrator(&perpetrator),
        Target(&target) {}
};

using OutcomeList = BattlePooledList<BaseEffectOutcome*>;
using OutcomeView = std::span<BaseEffectOutcome* const>;
// Sums up a list as one mask, so that a reader can test for several kinds with a single AND.
// Repeated kinds set the same bit: two damages and a dodge give two bits. An empty list gives 0,
// which matches nothing.
inline OutcomeKinds KindsIn(OutcomeView outcomes) {
  OutcomeKinds kinds = 0;
  for (const BaseEffectOutcome* outcome : outcomes) kinds |= KindsOf(outcome->Kind);
  return kinds;
}

// Has an effect, its perpetrator and its target. All other fields are set by name.
template <EOutcomeKind K>
struct OutcomeOf : BaseEffectOutcome {
  // Types derived from OutcomeOf inherit this mask, so they need not declare one.
  static constexpr OutcomeKinds Kinds = KindsOf(K);
  OutcomeOf(const BaseEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : BaseEffectOutcome(K, &effect, perpetrator, target) {}
};

// A fighter's health, noted before it changes.
struct HealthBefore {
  int32_t Value;
  CustomFloat Percent;
  // Explicit, so that a fighter can't be passed by mistake where a HealthBefore is expected. It
  // would be converted after the change and show the new health as the old one.
  explicit HealthBefore(const VadovCharacter& character);
};
// The constructor reads the new health, so change the health first.
struct IHealthChangeOutcome : BaseEffectOutcome {
  // Listed by hand, because a base can't know its derived types. HealthChangeOf checks that its
  // own kind is among them.
  static constexpr OutcomeKinds Kinds =
      KindsOf(EOutcomeKind::ChangeHealthStatOutcome, EOutcomeKind::DamageOutcome, EOutcomeKind::DamageOverTimeOutcome,
              EOutcomeKind::HealOutcome, EOutcomeKind::HealOverTimeOutcome);
  // Taken from the HealthBefore, while the current values are read from the target during
  // construction.
  int32_t PreviousHealth;
  int32_t CurrentHealth;
  CustomFloat PreviousHealthPercent;
  CustomFloat CurrentHealthPercent;

 protected:
  IHealthChangeOutcome(EOutcomeKind kind, const HealthBefore& before, const BaseEffect& effect,
                       VadovCharacter& perpetrator, VadovCharacter& target);
};
// Joins a health change to one kind, as OutcomeOf does for other records. It can't build on
// OutcomeOf, since IHealthChangeOutcome has to lie between it and the common base.
template <EOutcomeKind K>
struct HealthChangeOf : IHealthChangeOutcome {
  static constexpr OutcomeKinds Kinds = KindsOf(K);
  // Without the entry in the base's mask, As<IHealthChangeOutcome> would return null for this
  // type, and readers of health changes would pass over it silently.
  static_assert((Kinds & IHealthChangeOutcome::Kinds) != 0, "IHealthChangeOutcome::Kinds has to name it, too.");
  HealthChangeOf(const HealthBefore& before, const BaseEffect& effect, VadovCharacter& perpetrator,
                 VadovCharacter& target)
      : IHealthChangeOutcome(K, before, effect, perpetrator, target) {}
};

// A direct hit with the numbers that led to it. Attack and defense are copied when the record is
// built, so later stat changes don't alter them.
struct DamageOutcome : HealthChangeOf<EOutcomeKind::DamageOutcome> {
  // Set by the creator. It isn't worked out from the two health values, so it stays 0 if nobody
  // sets it.
  int32_t Delta = 0;
  // Previous minus current percentage, filled by the constructor.
  CustomFloat DeltaPercent;
  bool IsCriticalHit = false;
  bool Invisible;
  // True if the effect is a DamagePercentEffect; it selects the shorter log text.
  bool IsPercentDamage;
  CustomFloat AttackerBaseAttack, AttackerCurrentAttack, DefenderCurrentDefense;
  CustomFloat SkillPower;
  CustomFloat VariantAttackPower;  // of a percent damage: the share after its variance

  DamageOutcome(const HealthBefore& before, const DamageEffect& effect, VadovCharacter& perpetrator,
                VadovCharacter& target);
};
struct DamageOverTimeOutcome : HealthChangeOf<EOutcomeKind::DamageOverTimeOutcome> {
  using HealthChangeOf::HealthChangeOf;
  // Set by the creator, independent of the health values in the base.
  int32_t Damage = 0;
};
struct HealOutcome : HealthChangeOf<EOutcomeKind::HealOutcome> {
  using HealthChangeOf::HealthChangeOf;
  // Like Damage above, it stays 0 until the creator sets it.
  int32_t HealAmount = 0;
};
struct HealOverTimeOutcome : HealthChangeOf<EOutcomeKind::HealOverTimeOutcome> {
  using HealthChangeOf::HealthChangeOf;
  // A share, which the log prints as a percentage.
  CustomFloat HealPower;
  int32_t HealAmount = 0;
};

// What a change did to a stat: its base value, and its current value before and after.
struct StatChange {
  // A plain value type without a Kind. Outcomes inherit it beside their outcome base, so one
  // function can describe the change of each of them.
  ECharacterStat Stat;
  // Decides how to read Amount: a share for TotalMultiplier and BaseMultiplier, otherwise a flat
  // number.
  EChangeStatMethod Method;
  CustomFloat Amount;
  CustomFloat BaseValue, InitialValue, CurrentValue;
  // Negative if the stat fell: from 100 to 80 gives -20.
  CustomFloat Delta() const { return CurrentValue - InitialValue; }
};
// For changes without health values. The slice copied from the given StatChange makes the record
// independent of it.
struct ChangeStatOutcome : OutcomeOf<EOutcomeKind::ChangeStatOutcome>, StatChange {
  ChangeStatOutcome(const StatChange& change, const BaseEffect& effect, VadovCharacter& perpetrator,
                    VadovCharacter& target)
      : OutcomeOf(effect, perpetrator, target), StatChange(change) {}
};
// Can be read as IHealthChangeOutcome and as StatChange, but not as ChangeStatOutcome: its kind
// isn't in that mask. A reader interested in all stat changes has to ask for both types.
struct ChangeHealthStatOutcome : HealthChangeOf<EOutcomeKind::ChangeHealthStatOutcome>, StatChange {
  ChangeHealthStatOutcome(const StatChange& change, const HealthBefore& before, const BaseEffect& effect,
                          VadovCharacter& perpetrator, VadovCharacter& target)
      : HealthChangeOf(before, effect, perpetrator, target), StatChange(change) {}
};
// Has a kind of its own, so readers can tell it from a direct change, although it holds the same
// values.
struct ChangeStatByStatusEffectOutcome : OutcomeOf<EOutcomeKind::ChangeStatByStatusEffectOutcome>, StatChange {
  ChangeStatByStatusEffectOutcome(const StatChange& change, const BaseEffect& effect, VadovCharacter& perpetrator,
                                  VadovCharacter& target)
      : OutcomeOf(effect, perpetrator, target), StatChange(change) {}
};

// Usable as it is for a change without a stated direction, and as the base of the two directed
// ones. Asking for this type finds all three kinds.
struct ChangeTurnMeterOutcome : BaseEffectOutcome {
  static constexpr OutcomeKinds Kinds =
      KindsOf(EOutcomeKind::ChangeTurnMeterOutcome, EOutcomeKind::ChangeTurnMeterIncreasedOutcome,
              EOutcomeKind::ChangeTurnMeterReducedOutcome);
  // The constructor doesn't fill these; the creator sets them from the meter before and after.
  CustomFloat From, To;
  uint32_t Order;  // of creation, in this thread

  ChangeTurnMeterOutcome(const BaseEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target,
                         EOutcomeKind kind = EOutcomeKind::ChangeTurnMeterOutcome);
};
// Its narrower mask hides the one of the base. With the inherited mask, a reduction would pass as
// an increase.
struct ChangeTurnMeterIncreasedOutcome : ChangeTurnMeterOutcome {
  static constexpr OutcomeKinds Kinds = KindsOf(EOutcomeKind::ChangeTurnMeterIncreasedOutcome);
  ChangeTurnMeterIncreasedOutcome(const BaseEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : ChangeTurnMeterOutcome(effect, perpetrator, target, EOutcomeKind::ChangeTurnMeterIncreasedOutcome) {}
};
struct ChangeTurnMeterReducedOutcome : ChangeTurnMeterOutcome {
  static constexpr OutcomeKinds Kinds = KindsOf(EOutcomeKind::ChangeTurnMeterReducedOutcome);
  ChangeTurnMeterReducedOutcome(const BaseEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : ChangeTurnMeterOutcome(effect, perpetrator, target, EOutcomeKind::ChangeTurnMeterReducedOutcome) {}
};

// Adds no fields: the kind, the effect and the two fighters say it all. The same goes for the four
// types that follow.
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
  bool Consumed = false;  // true once its effect has ended; then the same pair isn't recorded again
};
struct AOETakesDamageOutcome : OutcomeOf<EOutcomeKind::AOETakesDamageOutcome> {
  using OutcomeOf::OutcomeOf;
  bool Consumed = false;
};

// Built on the common base instead of OutcomeOf, because a counter has no effect to pass. It
// therefore declares its mask itself.
struct CounterOutcome : BaseEffectOutcome {  // perpetrator: who strikes back
  static constexpr OutcomeKinds Kinds = KindsOf(EOutcomeKind::CounterOutcome);
  bool ExecutedCounter = false;

  // The null effect gives it FeedbackStep 1. Check OriginatingEffect before use when a list may
  // hold counters.
  CounterOutcome(VadovCharacter& perpetrator, VadovCharacter& target)
      : BaseEffectOutcome(EOutcomeKind::CounterOutcome, nullptr, perpetrator, target) {}
};

struct AssistOutcome : OutcomeOf<EOutcomeKind::AssistOutcome> {  // target: who assists
  // This and Power are copied from the effect, unlike the Power of the two records below, which
  // the creator sets.
  ETargetType AssistantTargetType;
  CustomFloat Power;

  AssistOutcome(const AssistEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : OutcomeOf(effect, perpetrator, target), AssistantTargetType(effect.AssistantTargetType), Power(effect.Power) {}
};
struct RunAssistSkillOutcome : OutcomeOf<EOutcomeKind::RunAssistSkillOutcome> {
  using OutcomeOf::OutcomeOf;
  CustomFloat Power;
};
struct EndAssistOutcome : OutcomeOf<EOutcomeKind::EndAssistOutcome> {
  using OutcomeOf::OutcomeOf;
  CustomFloat Power;
};

struct ReviveOutcome : OutcomeOf<EOutcomeKind::ReviveOutcome> {
  // MaxHealth is the base value of the health stat. A revival isn't an IHealthChangeOutcome, so it
  // has no previous health, and readers of health changes don't find it.
  int32_t CurrentHealth, MaxHealth;
  ReviveOutcome(const BaseEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target);
};

struct ResistVadovEffectOutcome : OutcomeOf<EOutcomeKind::ResistVadovEffectOutcome> {
  using OutcomeOf::OutcomeOf;
  // Not taken from the effect; the creator names what was resisted, or None remains.
  EVadovEffectResist ResistedVadovEffect = EVadovEffectResist::None;
};
struct AbsoluteResistVadovEffectOutcome : OutcomeOf<EOutcomeKind::AbsoluteResistVadovEffectOutcome> {
  using OutcomeOf::OutcomeOf;
  EVadovEffectResist ResistedVadovEffect = EVadovEffectResist::None;
};
struct DebuffResistStatusEffectOutcome : OutcomeOf<EOutcomeKind::DebuffResistStatusEffectOutcome> {
  using OutcomeOf::OutcomeOf;
  // As with the Vadov effects, but for a status effect type. Normal and absolute resistance have
  // separate kinds, so neither finds the other through As.
  EStatusEffectType ResistedStatusEffect = EStatusEffectType::None;
};
struct DebuffAbsoluteResistStatusEffectOutcome : OutcomeOf<EOutcomeKind::DebuffAbsoluteResistStatusEffectOutcome> {
  using OutcomeOf::OutcomeOf;
  EStatusEffectType ResistedStatusEffect = EStatusEffectType::None;
};
// The perpetrator's accuracy broke the target's resistance.
struct DebuffAccuracyStatusEffectOutcome : OutcomeOf<EOutcomeKind::DebuffAccuracyStatusEffectOutcome> {
  using OutcomeOf::OutcomeOf;
  EStatusEffectType AccuracyStatusEffect = EStatusEffectType::None;
};

// Accepts only a StatusEffectUnit, because it copies the status type from it. The type is thus set
// from the start and need not be filled in later.
template <EOutcomeKind K>
struct StatusOutcomeOf : OutcomeOf<K> {
  EStatusEffectType StatusEffectType;
  StatusOutcomeOf(const StatusEffectUnit& effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : OutcomeOf<K>(effect, perpetrator, target), StatusEffectType(effect.StatusEffectType) {}
};
struct StatusEffectAddOutcome : StatusOutcomeOf<EOutcomeKind::StatusEffectAddOutcome> {
  using StatusOutcomeOf::StatusOutcomeOf;
  int32_t Duration = 0;                                        // ticks left
  EActiveEffectEvent SourceEvent = EActiveEffectEvent::Apply;  // or Convert, or Scramble
};
struct StatusEffectEndedOutcome : StatusOutcomeOf<EOutcomeKind::StatusEffectEndedOutcome> {
  using StatusOutcomeOf::StatusOutcomeOf;
};
struct RemoveStatusOutcome : StatusOutcomeOf<EOutcomeKind::RemoveStatusOutcome> {
  using StatusOutcomeOf::StatusOutcomeOf;
};
struct ConvertStatusOutcome : OutcomeOf<EOutcomeKind::ConvertStatusOutcome> {
  using OutcomeOf::OutcomeOf;
  bool HasResistedEffect = false;  // there was nothing to convert
};

// Takes its kind as an argument, so it can't use StatusOutcomeOf, which fixes one kind per type.
// Asking for it also finds gains and losses; a reader who counts thefts should compare Kind, or
// each side may be counted as well.
struct StealStatusOutcome : BaseEffectOutcome {
  static constexpr OutcomeKinds Kinds =
      KindsOf(EOutcomeKind::StealStatusOutcome, EOutcomeKind::StealGainsOutcome, EOutcomeKind::StealLosesOutcome);
  EStatusEffectType StatusEffectType;

  StealStatusOutcome(const StatusEffectUnit& effect, VadovCharacter& perpetrator, VadovCharacter& target,
                     EOutcomeKind kind = EOutcomeKind::StealStatusOutcome)
      : BaseEffectOutcome(kind, &effect, perpetrator, target), StatusEffectType(effect.StatusEffectType) {}
};
// A narrower mask than its base, so that As keeps gains apart from losses and from the plain
// theft.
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
  // Comes from the active effect that was passed on, not from the ScrambleEffect that caused it.
  EStatusEffectType ScrambledStatusEffect;
  // Built from the ticks that were left: an effect with 2 ticks remaining is recorded with 2,
  // whatever its full length was.
  EffectDuration Duration;

  ScrambleEffectOutcome(const ActiveStatusEffect& activeEffect, const ScrambleEffect& effect,
                        VadovCharacter& perpetrator, VadovCharacter& target);
};

struct GrantStatusEffectResistanceOutcome : OutcomeOf<EOutcomeKind::GrantStatusEffectResistanceOutcome> {
  using OutcomeOf::OutcomeOf;
  // The constructor copies neither this nor ResistPower, so the creator sets both.
  EStatusEffectType StatusEffectType = EStatusEffectType::None;
  CustomFloat ResistPower;
};
struct GrantVadovEffectResistanceOutcome : OutcomeOf<EOutcomeKind::GrantVadovEffectResistanceOutcome> {
  using OutcomeOf::OutcomeOf;
  EVadovEffectResist VadovEffectResist = EVadovEffectResist::None;
  CustomFloat ResistPower;
};

struct DecreaseCooldownOutcome : OutcomeOf<EOutcomeKind::DecreaseCooldownOutcome> {
  // Stays empty until the creator sets it, because the effect isn't asked for a skill here. The
  // amount of the reduction isn't stored; ToString reads it from the effect.
  std::string_view SkillId;  // the name of the skill that was reduced
  bool IsWarmup;

  DecreaseCooldownOutcome(const DecreaseCooldownEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : OutcomeOf(effect, perpetrator, target), IsWarmup(effect.IsWarmup) {}
};

// For the skill that the effect names. A removal comes from a grant that ends, or from an effect that removes the
// skill.
template <EOutcomeKind K>
struct SkillOutcomeOf : OutcomeOf<K> {
  // A view, not a copy: the text it refers to has to live as long as the record.
  std::string_view SkillId;
  // A template, so that it takes each effect type that has a SkillId and derives from BaseEffect,
  // without a common base for skill effects.
  template <class Effect>
  SkillOutcomeOf(const Effect& effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : OutcomeOf<K>(effect, perpetrator, target), SkillId(effect.SkillId) {}
};
struct UseSkillOutcome : SkillOutcomeOf<EOutcomeKind::UseSkillOutcome> {
  using SkillOutcomeOf::SkillOutcomeOf;
};
struct GrantSkillOutcome : SkillOutcomeOf<EOutcomeKind::GrantSkillOutcome> {
  using SkillOutcomeOf::SkillOutcomeOf;
};
struct GrantBossBuffOutcome : SkillOutcomeOf<EOutcomeKind::GrantBossBuffOutcome> {
  using SkillOutcomeOf::SkillOutcomeOf;
  // Empty unless the creator sets it; the inherited constructor fills only SkillId.
  std::string_view SkillVersion;
};
struct GrantSpecialBuffOutcome : SkillOutcomeOf<EOutcomeKind::GrantSpecialBuffOutcome> {
  // The constructor copies the last three from the effect but leaves SkillVersion empty for the
  // creator to set.
  std::string_view SkillVersion, VfxName, BuffStackIcon, BuffStackSideIcon;

  GrantSpecialBuffOutcome(const GrantSpecialBuffEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : SkillOutcomeOf(effect, perpetrator, target),
        VfxName(effect.VfxName),
        BuffStackIcon(effect.BuffStackIcon),
        BuffStackSideIcon(effect.BuffStackSideIcon) {}
};
struct RemoveSkillOutcome : SkillOutcomeOf<EOutcomeKind::RemoveSkillOutcome> {
  using SkillOutcomeOf::SkillOutcomeOf;
};
struct RemoveBossBuffOutcome : SkillOutcomeOf<EOutcomeKind::RemoveBossBuffOutcome> {
  using SkillOutcomeOf::SkillOutcomeOf;
};
struct RemoveSpecialBuffOutcome : SkillOutcomeOf<EOutcomeKind::RemoveSpecialBuffOutcome> {
  using SkillOutcomeOf::SkillOutcomeOf;
};

struct ScorePointsOutcome : OutcomeOf<EOutcomeKind::ScorePointsOutcome> {
  // The log prints it as the ScoringRuleId.
  std::string_view RelatedSkill;
  CustomFloat Power;

  ScorePointsOutcome(const ScorePointsEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : OutcomeOf(effect, perpetrator, target), RelatedSkill(effect.RelatedSkill), Power(effect.Power) {}
};
struct BattleAchievementCompleteOutcome : OutcomeOf<EOutcomeKind::BattleAchievementCompleteOutcome> {
  // The log prints it as the AchievementId.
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
  // All three come from the effect, but the log shows only EffectName.
  std::string_view EffectName, Parameter1, Parameter2;

  VisualEffectOutcome(const VisualVadovEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : OutcomeOf(effect, perpetrator, target),
        EffectName(effect.EffectName),
        Parameter1(effect.Parameter1),
        Parameter2(effect.Parameter2) {}
};

// Tags that a fighter has got or lost. If a tag expires, it is lost, but nobody has removed it. A conversion removes,
// loses and receives tags.
struct TagOutcome : BaseEffectOutcome {
  // These three sets overlap on purpose and are meant for IsAny. A conversion is in all of them,
  // an expiry only in LoseTag, a removal in LoseTag and RemoveTag.
  static constexpr OutcomeKinds LoseTag =
      KindsOf(EOutcomeKind::ExpireTagOutcome, EOutcomeKind::RemoveTagOutcome, EOutcomeKind::ConvertTagOutcome);
  static constexpr OutcomeKinds RemoveTag = KindsOf(EOutcomeKind::RemoveTagOutcome, EOutcomeKind::ConvertTagOutcome);
  static constexpr OutcomeKinds ReceiveTag = KindsOf(EOutcomeKind::ReceiveTagOutcome, EOutcomeKind::ConvertTagOutcome);
  // Together the two sets name all four tag kinds. RemoveTag adds nothing, as LoseTag contains it.
  static constexpr OutcomeKinds Kinds = LoseTag | ReceiveTag;
  // Views of tags stored elsewhere, which have to outlive the record. The list that doesn't apply
  // to a kind is empty, so a reader can walk both without looking at the kind.
  std::span<const Tag> LostTags, ReceivedTags;

 protected:
  // Lost tags come first, received ones second. Both have the same type, so the compiler won't
  // notice if a derived type swaps them.
  TagOutcome(EOutcomeKind kind, std::span<const Tag> lostTags, std::span<const Tag> receivedTags,
             const BaseEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : BaseEffectOutcome(kind, &effect, perpetrator, target), LostTags(lostTags), ReceivedTags(receivedTags) {}
};
struct ReceiveTagOutcome : TagOutcome {
  static constexpr OutcomeKinds Kinds = KindsOf(EOutcomeKind::ReceiveTagOutcome);
  // For tags that are given explicitly, with any effect as their origin.
  ReceiveTagOutcome(std::span<const Tag> tags, const BaseEffect& effect, VadovCharacter& perpetrator,
                    VadovCharacter& target)
      : TagOutcome(EOutcomeKind::ReceiveTagOutcome, {}, tags, effect, perpetrator, target) {}
  // For a timed effect that brings its own tags; it passes AppliedTags on to the constructor
  // above.
  ReceiveTagOutcome(const BaseTimedEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : ReceiveTagOutcome(effect.AppliedTags, effect, perpetrator, target) {}
};
struct RemoveTagOutcome : TagOutcome {
  static constexpr OutcomeKinds Kinds = KindsOf(EOutcomeKind::RemoveTagOutcome);
  RemoveTagOutcome(std::span<const Tag> tags, const BaseEffect& effect, VadovCharacter& perpetrator,
                   VadovCharacter& target)
      : TagOutcome(EOutcomeKind::RemoveTagOutcome, tags, {}, effect, perpetrator, target) {}
  // The counterpart for a timed effect that is removed: its AppliedTags are the lost ones.
  RemoveTagOutcome(const BaseTimedEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : RemoveTagOutcome(effect.AppliedTags, effect, perpetrator, target) {}
};
// Takes only a timed effect, and always records all of its AppliedTags as lost.
struct ExpireTagOutcome : TagOutcome {
  static constexpr OutcomeKinds Kinds = KindsOf(EOutcomeKind::ExpireTagOutcome);
  ExpireTagOutcome(const BaseTimedEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target)
      : TagOutcome(EOutcomeKind::ExpireTagOutcome, effect.AppliedTags, {}, effect, perpetrator, target) {}
};
struct ConvertTagOutcome : TagOutcome {
  static constexpr OutcomeKinds Kinds = KindsOf(EOutcomeKind::ConvertTagOutcome);
  // The removed effect becomes the OriginatingEffect and so also supplies the FeedbackStep. The
  // added effect contributes nothing but its tags.
  ConvertTagOutcome(const BaseTimedEffect& removedEffect, const BaseTimedEffect& addedEffect,
                    VadovCharacter& perpetrator, VadovCharacter& target)
      : TagOutcome(EOutcomeKind::ConvertTagOutcome, removedEffect.AppliedTags, addedEffect.AppliedTags, removedEffect,
                   perpetrator, target) {}
};

}  // namespace Quib::Battle
