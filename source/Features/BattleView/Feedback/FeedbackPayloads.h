#pragma once

#include "source/Battle/Score/ScoringModule.h"
#include "source/Battle/Skills/Outcomes.h"
#include "source/Features/BattleModes/BattleAchievementFeedbackContext.h"
#include "source/Features/BattleView/Feedback/EOutcomeModifier.h"
#include "source/Features/BattleView/Stage/ISceneObject.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Features/BattleView/TextFeedbackMessages.h"

// Events that affect a fighter, ready to be shown. Screens read the fields of the payloads that have a `Message`.
// `Absorb` merges a later payload into this one, if both can be shown as one.
namespace Quib {

namespace Battle {
struct BattleAchievementOutcome;
}
class QuibVadovView;

struct FeedbackPayload {
  Engine::Ref<ISceneObject> SceneObject;  // the fighter
  int32_t FeedbackStep = 1;               // the moment of the skill at which it is shown

  virtual ~FeedbackPayload() = default;
  virtual void DispatchFeedback(QuibVadovView& view) const = 0;
  bool MayBeMergedWith(const FeedbackPayload& other) const {
    return SceneObject == other.SceneObject && FeedbackStep == other.FeedbackStep;
  }
};

// ---- Payloads that are shown as a text over the fighter. Each is sent in its `Message`

struct DamageFeedbackPayload : FeedbackPayload {
  using Message = TextFeedbackMessageDamageFeedbackPayload;
  int32_t DamageAmount = 0;
  EOutcomeModifier OutcomeModifier = EOutcomeModifier::None;
  std::string PerpetratorId, PerpetratorName, TargetName;
  bool IsDot = false;  // damage over time

  DamageFeedbackPayload() = default;
  explicit DamageFeedbackPayload(const Battle::DamageOutcome& outcome);
  explicit DamageFeedbackPayload(const Battle::DamageOverTimeOutcome& outcome);
  explicit DamageFeedbackPayload(const Battle::DodgeOutcome& outcome);
  bool Absorb(const DamageFeedbackPayload& later);  // false: the two can't be merged
  void DispatchFeedback(QuibVadovView& view) const override;

 private:
  DamageFeedbackPayload(const Battle::BaseEffectOutcome& outcome, int32_t amount, EOutcomeModifier modifier);
};
struct DamageImmunityFeedbackPayload : FeedbackPayload {
  using Message = TextFeedbackMessageDamageImmunityFeedbackPayload;
  bool Absorb(const DamageImmunityFeedbackPayload&) { return true; }  // shown once, whoever is affected
  void DispatchFeedback(QuibVadovView& view) const override;
};
struct HealFeedbackPayload : FeedbackPayload {
  using Message = TextFeedbackMessageHealFeedbackPayload;
  int32_t HealAmount = 0;
  EOutcomeModifier OutcomeModifier = EOutcomeModifier::None;
  bool IsHot = false;  // healing over time

  HealFeedbackPayload() = default;
  explicit HealFeedbackPayload(const Battle::HealOutcome& outcome);
  explicit HealFeedbackPayload(const Battle::HealOverTimeOutcome& outcome);
  bool Absorb(const HealFeedbackPayload& later);
  void DispatchFeedback(QuibVadovView& view) const override;
};
struct ApplyStatusEffectFeedbackPayload : FeedbackPayload {
  using Message = TextFeedbackMessageApplyStatusEffectFeedbackPayload;
  Battle::EStatusEffectType StatusEffectType = Battle::EStatusEffectType::None;
  Battle::EBuffPolarity BuffPolarity = Battle::EBuffPolarity::None;
  EOutcomeModifier OutcomeModifier = EOutcomeModifier::None;
  int32_t ChangeCount = 0;  // below 0: the effect has ended
  Battle::EActiveEffectEvent SourceEvent = Battle::EActiveEffectEvent::Apply;

  ApplyStatusEffectFeedbackPayload() = default;
  explicit ApplyStatusEffectFeedbackPayload(const Battle::StatusEffectAddOutcome& outcome);
  explicit ApplyStatusEffectFeedbackPayload(const Battle::StatusEffectEndedOutcome& outcome);
  bool Absorb(const ApplyStatusEffectFeedbackPayload& later);
  void DispatchFeedback(QuibVadovView& view) const override;

 private:
  ApplyStatusEffectFeedbackPayload(Battle::EStatusEffectType type, int32_t changeCount);
};
struct CounterFeedbackPayload : FeedbackPayload {
  using Message = TextFeedbackMessageCounterFeedbackPayload;
  bool Executed = false;

  CounterFeedbackPayload() = default;
  explicit CounterFeedbackPayload(const Battle::CounterOutcome& outcome);
  bool Absorb(const CounterFeedbackPayload& later) const { return MayBeMergedWith(later); }
  void DispatchFeedback(QuibVadovView& view) const override;
};
struct CooldownFeedbackPayload : FeedbackPayload {
  using Message = TextFeedbackMessageCooldownFeedbackPayload;
  bool IsWarmup = false;

  CooldownFeedbackPayload() = default;
  explicit CooldownFeedbackPayload(const Battle::DecreaseCooldownOutcome& outcome);
  bool Absorb(const CooldownFeedbackPayload& later) const { return MayBeMergedWith(later); }
  void DispatchFeedback(QuibVadovView& view) const override;
};
struct SturdyFeedbackPayload : FeedbackPayload {
  using Message = TextFeedbackMessageSturdyPayload;
  void DispatchFeedback(QuibVadovView& view) const override;
};
struct GrantVadovEffectResistancePayload : FeedbackPayload {
  using Message = TextFeedbackMessageGrantVadovEffectResistancePayload;
  Battle::EVadovEffectResist ResistanceType = Battle::EVadovEffectResist::None;
  float Power = 0;

  GrantVadovEffectResistancePayload() = default;
  explicit GrantVadovEffectResistancePayload(const Battle::GrantVadovEffectResistanceOutcome& outcome);
  bool Absorb(const GrantVadovEffectResistancePayload& later);
  void DispatchFeedback(QuibVadovView& view) const override;
};
struct GrantStatusEffectResistancePayload : FeedbackPayload {
  using Message = TextFeedbackMessageGrantStatusEffectResistancePayload;
  Battle::EStatusEffectType ResistanceType = Battle::EStatusEffectType::None;
  float Power = 0;

  GrantStatusEffectResistancePayload() = default;
  explicit GrantStatusEffectResistancePayload(const Battle::GrantStatusEffectResistanceOutcome& outcome);
  bool Absorb(const GrantStatusEffectResistancePayload& later);
  void DispatchFeedback(QuibVadovView& view) const override;
};
struct VadovEffectResistedPayload : FeedbackPayload {
  using Message = TextFeedbackMessageVadovEffectResistedPayload;
  Battle::EVadovEffectResist ResistedEffect = Battle::EVadovEffectResist::None;

  VadovEffectResistedPayload() = default;
  explicit VadovEffectResistedPayload(const Battle::ResistVadovEffectOutcome& outcome);
  bool Absorb(const VadovEffectResistedPayload& later) const {
    return MayBeMergedWith(later) && ResistedEffect == later.ResistedEffect;
  }
  void DispatchFeedback(QuibVadovView& view) const override;
};
struct VadovEffectAbsoluteResistedPayload : FeedbackPayload {
  using Message = TextFeedbackMessageVadovEffectAbsoluteResistedPayload;
  Battle::EVadovEffectResist ResistedEffect = Battle::EVadovEffectResist::None;

  VadovEffectAbsoluteResistedPayload() = default;
  explicit VadovEffectAbsoluteResistedPayload(const Battle::AbsoluteResistVadovEffectOutcome& outcome);
  bool Absorb(const VadovEffectAbsoluteResistedPayload& later) const {
    return MayBeMergedWith(later) && ResistedEffect == later.ResistedEffect;
  }
  void DispatchFeedback(QuibVadovView& view) const override;
};
struct StatusEffectResistedPayload : FeedbackPayload {
  using Message = TextFeedbackMessageStatusEffectResistedPayload;
  Battle::EStatusEffectType ResistedEffect = Battle::EStatusEffectType::None;

  StatusEffectResistedPayload() = default;
  explicit StatusEffectResistedPayload(const Battle::DebuffResistStatusEffectOutcome& outcome);
  bool Absorb(const StatusEffectResistedPayload& later) const {
    return MayBeMergedWith(later) && ResistedEffect == later.ResistedEffect;
  }
  void DispatchFeedback(QuibVadovView& view) const override;
};
struct StatusEffectAbsoluteResistedPayload : FeedbackPayload {
  using Message = TextFeedbackMessageStatusEffectAbsoluteResistedPayload;
  Battle::EStatusEffectType ResistedEffect = Battle::EStatusEffectType::None;

  StatusEffectAbsoluteResistedPayload() = default;
  explicit StatusEffectAbsoluteResistedPayload(const Battle::DebuffAbsoluteResistStatusEffectOutcome& outcome);
  bool Absorb(const StatusEffectAbsoluteResistedPayload& later) const {
    return MayBeMergedWith(later) && ResistedEffect == later.ResistedEffect;
  }
  void DispatchFeedback(QuibVadovView& view) const override;
};
struct StatusEffectAccuracyPayload : FeedbackPayload {
  using Message = TextFeedbackMessageVadovEffectAccuracyPayload;
  Battle::EStatusEffectType AccuracyEffect = Battle::EStatusEffectType::None;

  StatusEffectAccuracyPayload() = default;
  explicit StatusEffectAccuracyPayload(const Battle::DebuffAccuracyStatusEffectOutcome& outcome);
  bool Absorb(const StatusEffectAccuracyPayload& later) const {
    return MayBeMergedWith(later) && AccuracyEffect == later.AccuracyEffect;
  }
  void DispatchFeedback(QuibVadovView& view) const override;
};

// ---- Other payloads: bars, icons, effects, moods

struct ChangeTurnMeterFeedbackPayload : FeedbackPayload {
  float From = 0, To = 0;
  uint32_t Order = 0;  // the smaller one is earlier

  ChangeTurnMeterFeedbackPayload() = default;
  explicit ChangeTurnMeterFeedbackPayload(const Battle::ChangeTurnMeterOutcome& outcome);
  bool Absorb(const ChangeTurnMeterFeedbackPayload& later);
  void DispatchFeedback(QuibVadovView& view) const override;
};
struct HealthChangeFeedbackPayload : FeedbackPayload {
  int32_t CurrentHealth = 0, MaxHealth = 0;
  bool AnimateTransition = false;

  HealthChangeFeedbackPayload() = default;
  explicit HealthChangeFeedbackPayload(const Battle::IHealthChangeOutcome& outcome);
  void DispatchFeedback(QuibVadovView& view) const override;
};
struct MissFeedbackPayload : FeedbackPayload {
  bool Absorb(const MissFeedbackPayload& later) const { return MayBeMergedWith(later); }
  void DispatchFeedback(QuibVadovView& view) const override;
};
struct GrantAssistFeedbackPayload : FeedbackPayload {
  void DispatchFeedback(QuibVadovView& view) const override;
};
struct RemoveAssistFeedbackPayload : FeedbackPayload {
  void DispatchFeedback(QuibVadovView& view) const override;
};
struct GrantBossBuffFeedbackPayload : FeedbackPayload {
  std::string BossBuffSkillId, BossBuffSkillVersion;

  GrantBossBuffFeedbackPayload() = default;
  explicit GrantBossBuffFeedbackPayload(const Battle::GrantBossBuffOutcome& outcome);
  void DispatchFeedback(QuibVadovView& view) const override;
};
struct RemoveBossBuffFeedbackPayload : FeedbackPayload {
  std::string BossBuffSkillId;

  RemoveBossBuffFeedbackPayload() = default;
  explicit RemoveBossBuffFeedbackPayload(const Battle::RemoveBossBuffOutcome& outcome);
  void DispatchFeedback(QuibVadovView& view) const override;
};
struct GrantSpecialBuffFeedbackPayload : FeedbackPayload {
  std::string SpecialBuffSkillId, SpecialBuffSkillVersion, VfxName, BuffStackIcon, BuffStackSideIcon;

  GrantSpecialBuffFeedbackPayload() = default;
  explicit GrantSpecialBuffFeedbackPayload(const Battle::GrantSpecialBuffOutcome& outcome);
  void DispatchFeedback(QuibVadovView& view) const override;
};
struct RemoveSpecialBuffFeedbackPayload : FeedbackPayload {
  std::string SpecialBuffSkillId;

  RemoveSpecialBuffFeedbackPayload() = default;
  explicit RemoveSpecialBuffFeedbackPayload(const Battle::RemoveSpecialBuffOutcome& outcome);
  void DispatchFeedback(QuibVadovView& view) const override;
};
struct RemoveStatusFeedbackPayload : FeedbackPayload {
  Battle::EStatusEffectType StatusEffectType = Battle::EStatusEffectType::None;

  RemoveStatusFeedbackPayload() = default;
  explicit RemoveStatusFeedbackPayload(const Battle::RemoveStatusOutcome& outcome);
  bool Absorb(const RemoveStatusFeedbackPayload&) { return true; }  // shown once, whoever is affected
  void DispatchFeedback(QuibVadovView& view) const override;
};
struct StealStatusFeedbackPayload : FeedbackPayload {
  bool Absorb(const StealStatusFeedbackPayload&) { return true; }  // shown once, whoever is affected
  void DispatchFeedback(QuibVadovView& view) const override;
};
struct ConvertStatusFeedbackPayload : FeedbackPayload {
  bool Absorb(const ConvertStatusFeedbackPayload&) { return true; }  // shown once, whoever is affected
  void DispatchFeedback(QuibVadovView& view) const override;
};
struct ScrambleFeedbackPayload : FeedbackPayload {
  bool Absorb(const ScrambleFeedbackPayload& later) const { return MayBeMergedWith(later); }
  void DispatchFeedback(QuibVadovView& view) const override;
};
struct ReviveFeedbackPayload : FeedbackPayload {
  int32_t CurrentHealth = 0, MaxHealth = 0;

  ReviveFeedbackPayload() = default;
  explicit ReviveFeedbackPayload(const Battle::ReviveOutcome& outcome);
  void DispatchFeedback(QuibVadovView& view) const override;
};
struct VisualEffectFeedbackPayload : FeedbackPayload {
  std::string LocalizationKeys;  // separated by commas; one of them is chosen at random
  std::string ColorHex;

  VisualEffectFeedbackPayload() = default;
  explicit VisualEffectFeedbackPayload(const Battle::VisualEffectOutcome& outcome);
  void DispatchFeedback(QuibVadovView& view) const override;
};
struct ScoreFeedbackPayload : FeedbackPayload {
  int32_t ScorePoints = 0;
  std::string LocKey;
  Battle::ScoreType Type = {};

  ScoreFeedbackPayload() = default;
  explicit ScoreFeedbackPayload(const Battle::ScoreOutcome& outcome);
  void DispatchFeedback(QuibVadovView& view) const override;
};
struct BattleAchievementFeedbackPayload : FeedbackPayload {
  BattleAchievementFeedbackContext Context;

  BattleAchievementFeedbackPayload() = default;
  explicit BattleAchievementFeedbackPayload(const Battle::BattleAchievementOutcome& outcome);
  void DispatchFeedback(QuibVadovView& view) const override;
};
struct AmbiancePayload : FeedbackPayload {
  AmbianceContext Context;

  AmbiancePayload() = default;
  explicit AmbiancePayload(const Battle::AmbianceOutcome& outcome);
  void DispatchFeedback(QuibVadovView& view) const override;
};

}  // namespace Quib
