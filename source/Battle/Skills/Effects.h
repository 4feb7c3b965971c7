#pragma once

#include <concepts>
#include <cstdint>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "source/Battle/Common/CustomFloat.h"
#include "source/Battle/Skills/Enumerations.h"
#include "source/Battle/Skills/TagManager.h"

// Describes what a trigger does. The code of the effects is in Handlers/.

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

// How long an effect lasts: which event counts it down, and how often. The number is drawn when the effect hits.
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

struct DamageEffect;

// Rules compare effects by their address, so an effect is never copied. Code that creates one sets only what differs
// from the defaults.
struct BaseEffect {
  const EEffectKind Kind;
  ETargetType Target = ETargetType::Self;
  int32_t FeedbackStep = 1;               // at which the battle view shows what the effect did
  CustomFloat Chance = CustomFloat::One;  // to hit a target; from 1 on, no number is drawn

  BaseEffect(const BaseEffect&) = delete;
  BaseEffect& operator=(const BaseEffect&) = delete;
  virtual ~BaseEffect() = default;

  template <class T>
  const T* As() const {  // a percentage damage is a damage, too
    bool isKind = Kind == T::OwnKind || (std::same_as<T, DamageEffect> && Kind == EEffectKind::DamagePercentEffect);
    return isKind ? static_cast<const T*>(this) : nullptr;
  }
  std::string ToString() const;

 protected:
  explicit BaseEffect(EEffectKind kind) : Kind(kind) {}
};

struct BaseInstantEffect : BaseEffect {
 protected:
  using BaseEffect::BaseEffect;
};

struct BaseTimedEffect : BaseEffect {
  EffectDuration Duration;
  std::span<const Tag> AppliedTags;  // on the target as long as the effect lasts

  void ApplyTags(std::vector<Tag> tags) {
    _ownTags = std::move(tags);
    AppliedTags = _ownTags;
  }

 protected:
  using BaseEffect::BaseEffect;

 private:
  std::vector<Tag> _ownTags;
};

template <EEffectKind K, class Base>
struct EffectOf : Base {
  static constexpr EEffectKind OwnKind = K;
  EffectOf() : Base(K) {}
};

struct ApplyStatusEffect : EffectOf<EEffectKind::ApplyStatusEffect, BaseTimedEffect> {
  std::vector<EStatusEffectType> StatusEffectTypes;
  Interval<int32_t> Amount{1};     // how often each status is applied; drawn for each one
  bool Randomize = false;          // draws random statuses from the list instead of applying all
  bool IgnoreDebuffStats = false;  // ignores debuff resistance and accuracy
};

// One status on a fighter. The effect that applies it creates a new unit each time.
struct StatusEffectUnit : EffectOf<EEffectKind::StatusEffectUnit, BaseTimedEffect> {
  const EStatusEffectType StatusEffectType;

  StatusEffectUnit(EStatusEffectType statusEffectType, EffectDuration duration, const BaseEffect& cause)
      : StatusEffectType(statusEffectType) {
    Target = cause.Target;
    FeedbackStep = cause.FeedbackStep;
    Chance = cause.Chance;
    Duration = duration;
    if (statusEffectType != EStatusEffectType::IdleSwap) {
      AppliedTags = TagManager::StatusEffect::GetTags(statusEffectType);
    }
  }
};

struct ConvertStatusEffect : EffectOf<EEffectKind::ConvertStatusEffect, BaseInstantEffect> {
  std::vector<EStatusEffectType> ConvertibleEffects;
  int32_t ConvertCount = 0;
};
struct RemoveStatusEffect : EffectOf<EEffectKind::RemoveStatusEffect, BaseInstantEffect> {
  std::vector<EStatusEffectType> RemovableEffects;
  int32_t RemoveCount = 0;
};
struct StealStatusEffect : EffectOf<EEffectKind::StealStatusEffect, BaseInstantEffect> {
  std::vector<EStatusEffectType> StealableEffects;
  int32_t StealCount = 0;
};

// Redistributes the affected statuses of all targets among them. Ignores Chance.
struct ScrambleEffect : EffectOf<EEffectKind::ScrambleEffect, BaseInstantEffect> {
  std::vector<EStatusEffectType> AffectedStatusEffectTypes;
  Interval<int32_t> AffectedStatusEffectsPerTarget{1};
};

struct IdleSwapEffect : EffectOf<EEffectKind::IdleSwapEffect, BaseTimedEffect> {  // always hits
  std::string IdleAnimationName;
};

struct DamageEffect : BaseInstantEffect {
  static constexpr EEffectKind OwnKind = EEffectKind::DamageEffect;
  bool CanDealCriticalDamage = false;
  CustomFloat Power = CustomFloat::One;  // times the attacker's attack
  CustomFloat Variance;                  // a random share between -Variance and Variance is added
  bool Invisible = false;                // reactions to hits ignore it, and it can't be countered

  DamageEffect() : DamageEffect(OwnKind) {}

 protected:
  using BaseInstantEffect::BaseInstantEffect;
};

struct DamagePercentEffect : EffectOf<EEffectKind::DamagePercentEffect, DamageEffect> {
  // Power: the share of the target's maximum health
};

struct HealEffect : EffectOf<EEffectKind::HealEffect, BaseInstantEffect> {
  CustomFloat Power;
  ECharacterStat Stat = ECharacterStat::MaxHealth;
  EHealEffectStatSource StatSource = EHealEffectStatSource::Perpetrator;
};
struct ReviveEffect : EffectOf<EEffectKind::ReviveEffect, BaseInstantEffect> {
  CustomFloat Power;
  ECharacterStat Stat = ECharacterStat::MaxHealth;  // always that of the revived fighter
  EHealEffectStatSource StatSource = EHealEffectStatSource::Perpetrator;
};

struct ChangeStatEffect : EffectOf<EEffectKind::ChangeStatEffect, BaseTimedEffect> {
  ECharacterStat Stat = ECharacterStat::None;
  EChangeStatMethod Method = EChangeStatMethod::None;
  CustomFloat Amount;

  void SetChange(ECharacterStat stat, EChangeStatMethod method, CustomFloat amount) {  // also sets the matching tags
    Stat = stat;
    Method = method;
    Amount = amount;
    ApplyTags(TagManager::GetBuffTags(stat, amount));
  }
};

struct ChangeTurnMeterEffect : EffectOf<EEffectKind::ChangeTurnMeterEffect, BaseInstantEffect> {
  CustomFloat Power;  // signed share of a full meter
};

struct GrantResistanceEffect : EffectOf<EEffectKind::GrantResistanceEffect, BaseTimedEffect> {
  std::vector<EStatusEffectType> StatusEffectResistances;
  std::vector<EVadovEffectResist> VadovEffectResistances;
  CustomFloat Power = CustomFloat::One;
};

struct ChangeAbsoluteResistanceEffect : EffectOf<EEffectKind::ChangeAbsoluteResistanceEffect, BaseTimedEffect> {
  std::vector<EStatusEffectType> StatusEffectResistances;
  std::vector<EVadovEffectResist> VadovEffectResistances;
  bool IsRemoving = false;

  void SetResistances(std::vector<EStatusEffectType> statuses, std::vector<EVadovEffectResist> effects) {  // with tags
    StatusEffectResistances = std::move(statuses);
    VadovEffectResistances = std::move(effects);
    ApplyTags(TagManager::GetAbsoluteResistanceEffectTags(StatusEffectResistances, VadovEffectResistances));
  }
};

struct DecreaseCooldownEffect : EffectOf<EEffectKind::DecreaseCooldownEffect, BaseInstantEffect> {
  std::string SkillId;  // a skill's name; empty: one at random
  int32_t Reduction = 0;
  bool IsWarmup = false;
};

struct GrantSkillEffect : EffectOf<EEffectKind::GrantSkillEffect, BaseTimedEffect> {
  std::string SkillId;
};
struct GrantBossBuffEffect : EffectOf<EEffectKind::GrantBossBuffEffect, BaseTimedEffect> {
  std::string SkillId;
};
struct GrantSpecialBuffEffect : EffectOf<EEffectKind::GrantSpecialBuffEffect, BaseTimedEffect> {
  std::string SkillId;
  std::string VfxName, BuffStackIcon, BuffStackSideIcon;  // for the view
};
struct RemoveSkillEffect : EffectOf<EEffectKind::RemoveSkillEffect, BaseInstantEffect> {
  std::string SkillId;
};
struct RemoveBossBuffEffect : EffectOf<EEffectKind::RemoveBossBuffEffect, BaseInstantEffect> {
  std::string SkillId;
};
struct RemoveSpecialBuffEffect : EffectOf<EEffectKind::RemoveSpecialBuffEffect, BaseInstantEffect> {
  std::string SkillId;
};

struct GrantTagEffect : EffectOf<EEffectKind::GrantTagEffect, BaseTimedEffect> {
  int32_t Count = 1;
};
struct RemoveTagEffect : EffectOf<EEffectKind::RemoveTagEffect, BaseInstantEffect> {
  std::vector<Tag> RemovableTags;
  int32_t Count = 1;
};

struct StackSkillsEffect : EffectOf<EEffectKind::StackSkillsEffect, BaseInstantEffect> {
  std::vector<std::string> SkillsToStack;
  bool ActiveOnly = false;
};
struct UnstackSkillsEffect : EffectOf<EEffectKind::UnstackSkillsEffect, BaseInstantEffect> {};

struct AssistEffect : EffectOf<EEffectKind::AssistEffect, BaseInstantEffect> {  // its targets are those who assist
  CustomFloat Power = CustomFloat::One;
  ETargetType AssistantTargetType = ETargetType::SelectedTarget;  // whom the assistants attack
};
struct UseSkillEffect : EffectOf<EEffectKind::UseSkillEffect, BaseInstantEffect> {
  std::string SkillId;
};
struct ScorePointsEffect : EffectOf<EEffectKind::ScorePointsEffect, BaseInstantEffect> {
  std::string RelatedSkill;
  CustomFloat Power;
};
struct BattleAchievementCompleteEffect : EffectOf<EEffectKind::BattleAchievementCompleteEffect, BaseInstantEffect> {
  std::string RelatedSkill;
};
struct AmbianceEffect : EffectOf<EEffectKind::AmbianceEffect, BaseInstantEffect> {
  std::string Ambiance;
};
struct GrantExtraActionEffect : EffectOf<EEffectKind::GrantExtraActionEffect, BaseInstantEffect> {
  int32_t ActionsToGrant = 1;
};

struct VisualVadovEffect : EffectOf<EEffectKind::VisualVadovEffect, BaseEffect> {  // only visual
  std::string EffectName, Parameter1, Parameter2;
};

}  // namespace Quib::Battle
