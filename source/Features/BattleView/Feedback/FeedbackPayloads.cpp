#include "source/Features/BattleView/Feedback/FeedbackPayloads.h"

#include <ranges>

#include "engine/core/Random.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Battle/Model/VadovCharacter.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Score/BattleAchievements.h"
#include "source/Battle/Skills/StatusEffectSets.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/Director/VadovViewConstants.h"
#include "source/Features/BattleView/Feedback/BattleEffectFeedbackManager.h"
#include "source/Features/BattleView/Stage/AnimationManager.h"
#include "source/Features/BattleView/StatusBarMessages.h"
#include "source/Game/Analytics/AnalyticsManager.h"

namespace Quib {

using namespace Battle;
using Morvent::MessageRouter;
using Effect = EffectVfxConfig::FeedbackType;

template <class Payload>
static void ShowText(const Payload& payload) {
  MessageRouter::RaiseMessage(
      typename Payload::Message{{std::make_shared<const Payload>(payload), payload.SceneObject}});
}

static void PlayEffect(QuibVadovView& view, const FeedbackPayload& payload, Effect effect) {
  view.EffectFeedback->PlayEffectFeedback(Engine::EnumName(effect), payload.SceneObject, /*changeCount=*/0);
}

// ---- Health

DamageFeedbackPayload::DamageFeedbackPayload(const BaseEffectOutcome& outcome, int32_t amount,
                                             EOutcomeModifier modifier)
    : DamageAmount(amount),
      OutcomeModifier(modifier),
      PerpetratorId(outcome.Perpetrator->UniqueId),
      PerpetratorName(outcome.Perpetrator->Name),
      TargetName(outcome.Target->Name) {}

DamageFeedbackPayload::DamageFeedbackPayload(const DamageOutcome& outcome)
    : DamageFeedbackPayload(outcome, outcome.Delta,
                            outcome.IsCriticalHit ? EOutcomeModifier::CriticalHit : EOutcomeModifier::Hit) {
  if (DamageAmount != 0) return;
  AnalyticsManager::Instance().TrackVadovZeroDamage(outcome.Perpetrator->ToString(), outcome.Target->ToString(),
                                                    outcome.ToString());
}
DamageFeedbackPayload::DamageFeedbackPayload(const DamageOverTimeOutcome& outcome)
    : DamageFeedbackPayload(outcome, outcome.Damage, EOutcomeModifier::Hit) {
  IsDot = true;
}
DamageFeedbackPayload::DamageFeedbackPayload(const DodgeOutcome& outcome)
    : DamageFeedbackPayload(outcome, 0, EOutcomeModifier::Dodge) {}

bool DamageFeedbackPayload::Absorb(const DamageFeedbackPayload& later) {
  if (!MayBeMergedWith(later) || IsDot != later.IsDot) return false;
  DamageAmount += later.DamageAmount;
  OutcomeModifier = std::min(OutcomeModifier, later.OutcomeModifier);
  return true;
}
void DamageFeedbackPayload::DispatchFeedback(QuibVadovView& view) const {
  ShowText(*this);
  if (IsDot) PlayEffect(view, *this, Effect::DamageFromDot);
  MessageRouter::RaiseMessage(DamageOutcomeMessage{OutcomeModifier == EOutcomeModifier::CriticalHit, PerpetratorId,
                                                   PerpetratorName, TargetName});
}

void MissFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  DamageFeedbackPayload miss;
  miss.SceneObject = SceneObject;
  miss.FeedbackStep = FeedbackStep;
  miss.OutcomeModifier = EOutcomeModifier::Miss;
  ShowText(miss);
}

void DamageImmunityFeedbackPayload::DispatchFeedback(QuibVadovView& view) const {
  ShowText(*this);
  PlayEffect(view, *this, Effect::DamageImmunityEffect);
}

void SturdyFeedbackPayload::DispatchFeedback(QuibVadovView& view) const {
  ShowText(*this);
  PlayEffect(view, *this, Effect::SturdyEffect);
}

HealFeedbackPayload::HealFeedbackPayload(const HealOutcome& outcome) : HealAmount(outcome.HealAmount) {}
HealFeedbackPayload::HealFeedbackPayload(const HealOverTimeOutcome& outcome)
    : HealAmount(outcome.HealAmount), IsHot(true) {}
bool HealFeedbackPayload::Absorb(const HealFeedbackPayload& later) {
  if (!MayBeMergedWith(later)) return false;
  HealAmount += later.HealAmount;
  OutcomeModifier = std::min(OutcomeModifier, later.OutcomeModifier);
  IsHot = false;  // several are shown as one healing
  return true;
}
void HealFeedbackPayload::DispatchFeedback(QuibVadovView& view) const {
  ShowText(*this);
  PlayEffect(view, *this, IsHot ? Effect::HealFromHot : Effect::HealEffect);
}

HealthChangeFeedbackPayload::HealthChangeFeedbackPayload(const IHealthChangeOutcome& outcome)
    : CurrentHealth(outcome.CurrentHealth),
      MaxHealth(outcome.Target->Stats.Health.BaseValue()),
      AnimateTransition(!outcome.As<ChangeHealthStatOutcome>()) {}
void HealthChangeFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  MessageRouter::RaiseMessage(HealthStatusBarMessage{AnimateTransition, CurrentHealth, MaxHealth, SceneObject});
}

ReviveFeedbackPayload::ReviveFeedbackPayload(const ReviveOutcome& outcome)
    : CurrentHealth(outcome.CurrentHealth), MaxHealth(outcome.MaxHealth) {}
void ReviveFeedbackPayload::DispatchFeedback(QuibVadovView& view) const {
  MessageRouter::RaiseMessage(ActivateStatusBarMessage{SceneObject, CurrentHealth, MaxHealth});
  PlayEffect(view, *this, Effect::ReviveEffect);
}

// ---- Status effects

ApplyStatusEffectFeedbackPayload::ApplyStatusEffectFeedbackPayload(const StatusEffectAddOutcome& outcome)
    : ApplyStatusEffectFeedbackPayload(outcome.StatusEffectType, /*changeCount=*/1) {
  SourceEvent = outcome.SourceEvent;
}
ApplyStatusEffectFeedbackPayload::ApplyStatusEffectFeedbackPayload(const StatusEffectEndedOutcome& outcome)
    : ApplyStatusEffectFeedbackPayload(outcome.StatusEffectType, /*changeCount=*/-1) {}
ApplyStatusEffectFeedbackPayload::ApplyStatusEffectFeedbackPayload(EStatusEffectType type, int32_t changeCount)
    : StatusEffectType(type),
      BuffPolarity(Contains(EStatusEffectSet::PositiveStatusEffects, type) ? EBuffPolarity::Buff
                                                                           : EBuffPolarity::Debuff),
      ChangeCount(changeCount) {}

bool ApplyStatusEffectFeedbackPayload::Absorb(const ApplyStatusEffectFeedbackPayload& later) {
  const bool isSame = MayBeMergedWith(later) && StatusEffectType == later.StatusEffectType &&
                      SourceEvent == later.SourceEvent && (ChangeCount > 0) == (later.ChangeCount > 0);
  if (isSame) ChangeCount += later.ChangeCount;
  return isSame;
}

static const char* PoseOf(EStatusEffectType type) {
  if (type == EStatusEffectType::Stun) return VadovViewConstants::AnimStateStun;
  return type == EStatusEffectType::Frozen ? VadovViewConstants::AnimStateFrozen : nullptr;
}

void ApplyStatusEffectFeedbackPayload::DispatchFeedback(QuibVadovView& view) const {
  using enum EActiveEffectEvent;
  MessageRouter::RaiseMessage(StatusEffectStatusBarMessage{BuffPolarity, ChangeCount, SceneObject, StatusEffectType});
  if (ChangeCount > 0) {
    if (SourceEvent != Scramble) ShowText(*this);
    const char* pose = PoseOf(StatusEffectType);
    if (pose && SceneObject)
      view.Animations->PlayAnimation(SceneObject->Identifier(), pose, /*useBlend=*/true, /*needToWait=*/false);
  }
  if (SourceEvent == Apply || SourceEvent == Convert || SourceEvent == Scramble)
    view.EffectFeedback->PlayEffectFeedback(Engine::EnumName(StatusEffectType), SceneObject, ChangeCount);
}

RemoveStatusFeedbackPayload::RemoveStatusFeedbackPayload(const RemoveStatusOutcome& outcome)
    : StatusEffectType(outcome.StatusEffectType) {}
void RemoveStatusFeedbackPayload::DispatchFeedback(QuibVadovView& view) const {
  PlayEffect(view, *this, Effect::RemoveStatusEffect);
}
void StealStatusFeedbackPayload::DispatchFeedback(QuibVadovView& view) const {
  PlayEffect(view, *this, Effect::StealStatusEffect);
}
void ConvertStatusFeedbackPayload::DispatchFeedback(QuibVadovView& view) const {
  PlayEffect(view, *this, Effect::ConvertStatusEffect);
}
void ScrambleFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  MessageRouter::RaiseMessage(TextFeedbackMessage{SceneObject, "info_effect_scramble"});
}

// ---- Resistance

template <class Payload>
static bool AddPower(Payload& earlier, const Payload& later) {
  const bool isSame = earlier.MayBeMergedWith(later) && earlier.ResistanceType == later.ResistanceType;
  if (isSame) earlier.Power += later.Power;
  return isSame;
}

GrantVadovEffectResistancePayload::GrantVadovEffectResistancePayload(const GrantVadovEffectResistanceOutcome& outcome)
    : ResistanceType(outcome.VadovEffectResist), Power(outcome.ResistPower.ToFloat()) {}
bool GrantVadovEffectResistancePayload::Absorb(const GrantVadovEffectResistancePayload& later) {
  return AddPower(*this, later);
}
void GrantVadovEffectResistancePayload::DispatchFeedback(QuibVadovView&) const { ShowText(*this); }

GrantStatusEffectResistancePayload::GrantStatusEffectResistancePayload(
    const GrantStatusEffectResistanceOutcome& outcome)
    : ResistanceType(outcome.StatusEffectType), Power(outcome.ResistPower.ToFloat()) {}
bool GrantStatusEffectResistancePayload::Absorb(const GrantStatusEffectResistancePayload& later) {
  return AddPower(*this, later);
}
void GrantStatusEffectResistancePayload::DispatchFeedback(QuibVadovView&) const { ShowText(*this); }

VadovEffectResistedPayload::VadovEffectResistedPayload(const ResistVadovEffectOutcome& outcome)
    : ResistedEffect(outcome.ResistedVadovEffect) {}
void VadovEffectResistedPayload::DispatchFeedback(QuibVadovView&) const { ShowText(*this); }

VadovEffectAbsoluteResistedPayload::VadovEffectAbsoluteResistedPayload(const AbsoluteResistVadovEffectOutcome& outcome)
    : ResistedEffect(outcome.ResistedVadovEffect) {}
void VadovEffectAbsoluteResistedPayload::DispatchFeedback(QuibVadovView&) const { ShowText(*this); }

StatusEffectResistedPayload::StatusEffectResistedPayload(const DebuffResistStatusEffectOutcome& outcome)
    : ResistedEffect(outcome.ResistedStatusEffect) {}
void StatusEffectResistedPayload::DispatchFeedback(QuibVadovView&) const { ShowText(*this); }

StatusEffectAbsoluteResistedPayload::StatusEffectAbsoluteResistedPayload(
    const DebuffAbsoluteResistStatusEffectOutcome& outcome)
    : ResistedEffect(outcome.ResistedStatusEffect) {}
void StatusEffectAbsoluteResistedPayload::DispatchFeedback(QuibVadovView&) const { ShowText(*this); }

StatusEffectAccuracyPayload::StatusEffectAccuracyPayload(const DebuffAccuracyStatusEffectOutcome& outcome)
    : AccuracyEffect(outcome.AccuracyStatusEffect) {}
void StatusEffectAccuracyPayload::DispatchFeedback(QuibVadovView&) const { ShowText(*this); }

// ---- Turns

ChangeTurnMeterFeedbackPayload::ChangeTurnMeterFeedbackPayload(const ChangeTurnMeterOutcome& outcome)
    : From(outcome.From.ToFloat()), To(outcome.To.ToFloat()), Order(outcome.Order) {}
bool ChangeTurnMeterFeedbackPayload::Absorb(const ChangeTurnMeterFeedbackPayload& later) {
  if (!MayBeMergedWith(later)) return false;
  if (Order < later.Order) {
    To = later.To;
  } else {
    From = later.From;
    Order = later.Order;
  }
  return true;
}
void ChangeTurnMeterFeedbackPayload::DispatchFeedback(QuibVadovView& view) const {
  const float seconds = std::abs(To - From) / VadovModel::MaxActionTimer.ToFloat();
  MessageRouter::RaiseMessage(ActionTimerStatusBarMessage{seconds, SceneObject, From, To});
  PlayEffect(view, *this, To < From ? Effect::ChangeTurnMeterDown : Effect::ChangeTurnMeterUp);
}

CooldownFeedbackPayload::CooldownFeedbackPayload(const DecreaseCooldownOutcome& outcome) : IsWarmup(outcome.IsWarmup) {}
void CooldownFeedbackPayload::DispatchFeedback(QuibVadovView& view) const {
  ShowText(*this);
  PlayEffect(view, *this, Effect::DecreaseCooldown);
}

CounterFeedbackPayload::CounterFeedbackPayload(const CounterOutcome& outcome) : Executed(outcome.ExecutedCounter) {}
void CounterFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  if (Executed) ShowText(*this);
}

void GrantAssistFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  MessageRouter::RaiseMessage(AssistBuffStatusBarMessage{SceneObject, /*Assisting=*/true});
}
void RemoveAssistFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  MessageRouter::RaiseMessage(AssistBuffStatusBarMessage{SceneObject, /*Assisting=*/false});
}

// ---- Buffs of bosses and events

GrantBossBuffFeedbackPayload::GrantBossBuffFeedbackPayload(const GrantBossBuffOutcome& outcome)
    : BossBuffSkillId(outcome.SkillId), BossBuffSkillVersion(outcome.SkillVersion) {}
void GrantBossBuffFeedbackPayload::DispatchFeedback(QuibVadovView& view) const {
  MessageRouter::RaiseMessage(BossBuffStatusBarMessage{BossBuffSkillId, BossBuffSkillVersion, SceneObject, 1});
  if (SceneObject) view.EffectFeedback->BossBuffs.AddBuffVfx(*SceneObject, VadovViewConstants::BossBuffVfxId);
}

RemoveBossBuffFeedbackPayload::RemoveBossBuffFeedbackPayload(const RemoveBossBuffOutcome& outcome)
    : BossBuffSkillId(outcome.SkillId) {}
void RemoveBossBuffFeedbackPayload::DispatchFeedback(QuibVadovView& view) const {
  MessageRouter::RaiseMessage(BossBuffStatusBarMessage{BossBuffSkillId, "", SceneObject, -1});
  if (SceneObject) view.EffectFeedback->BossBuffs.RemoveBuffVfx(*SceneObject);
}

GrantSpecialBuffFeedbackPayload::GrantSpecialBuffFeedbackPayload(const GrantSpecialBuffOutcome& outcome)
    : SpecialBuffSkillId(outcome.SkillId),
      SpecialBuffSkillVersion(outcome.SkillVersion),
      VfxName(outcome.VfxName),
      BuffStackIcon(outcome.BuffStackIcon),
      BuffStackSideIcon(outcome.BuffStackSideIcon) {}
void GrantSpecialBuffFeedbackPayload::DispatchFeedback(QuibVadovView& view) const {
  if (!BuffStackIcon.empty() || !BuffStackSideIcon.empty()) {
    MessageRouter::RaiseMessage(SpecialBuffStatusBarMessage{SpecialBuffSkillId, SpecialBuffSkillVersion, BuffStackIcon,
                                                            BuffStackSideIcon, SceneObject, 1});
  }
  if (!VfxName.empty() && SceneObject) view.EffectFeedback->SpecialBuffs.AddBuffVfx(*SceneObject, VfxName);
}

RemoveSpecialBuffFeedbackPayload::RemoveSpecialBuffFeedbackPayload(const RemoveSpecialBuffOutcome& outcome)
    : SpecialBuffSkillId(outcome.SkillId) {}
void RemoveSpecialBuffFeedbackPayload::DispatchFeedback(QuibVadovView& view) const {
  MessageRouter::RaiseMessage(
      SpecialBuffStatusBarMessage{.SpecialBuffSkillId = SpecialBuffSkillId, .SceneObject = SceneObject, .Count = -1});
  if (SceneObject) view.EffectFeedback->SpecialBuffs.RemoveBuffVfx(*SceneObject);
}

// ---- Words, points and moods

VisualEffectFeedbackPayload::VisualEffectFeedbackPayload(const VisualEffectOutcome& outcome)
    : LocalizationKeys(outcome.Parameter1), ColorHex(outcome.Parameter2) {}
void VisualEffectFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  std::vector<std::string> keys;
  for (const auto key : std::views::split(LocalizationKeys, ',')) {
    if (!key.empty()) keys.emplace_back(key.begin(), key.end());
  }
  if (keys.empty()) return;
  const auto drawn = size_t(Engine::Random::Range(0, int32_t(keys.size())));
  MessageRouter::RaiseMessage(TextFeedbackMessage{SceneObject, keys[drawn], /*IsUpperText=*/true, ColorHex});
}

ScoreFeedbackPayload::ScoreFeedbackPayload(const ScoreOutcome& outcome)
    : ScorePoints(outcome.Amount), LocKey(outcome.SmallLocKey), Type(outcome.Type) {}
void ScoreFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  MessageRouter::RaiseMessage(ScoreFeedbackMessage{Type, ScorePoints, LocKey});
}

BattleAchievementFeedbackPayload::BattleAchievementFeedbackPayload(const BattleAchievementOutcome& outcome)
    : Context{outcome.TitleKey, outcome.RibbonImage, outcome.RibbonColor, outcome.RelatedToons} {}
void BattleAchievementFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  MessageRouter::RaiseMessage(
      BattleAchievementFeedbackMessage{std::make_shared<const BattleAchievementFeedbackContext>(Context)});
}

AmbiancePayload::AmbiancePayload(const AmbianceOutcome& outcome) : Context{std::string(outcome.Ambiance)} {}
void AmbiancePayload::DispatchFeedback(QuibVadovView&) const { MessageRouter::RaiseMessage(Context); }

}  // namespace Quib
