#include "source/Features/BattleView/Feedback/FeedbackManager.h"

#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Battle/Model/VadovCharacter.h"
#include "source/Battle/Score/BattleAchievements.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/Feedback/BattleEffectFeedbackManager.h"
#include "source/Features/BattleView/Feedback/FeedbackPayloads.h"
#include "source/Features/BattleView/Stage/QuibSceneView.h"

namespace Quib {

using namespace Battle;
using Morvent::EventProxy;

// ---- The time at which outcomes are shown

void FeedbackManager::ProcessFeedbacks(OutcomeView outcomes) {
  _outcomes.insert(_outcomes.end(), outcomes.begin(), outcomes.end());
}

void FeedbackManager::FlushFeedbacks() {
  EventProxy::StopCoroutine(_delayedFlush);
  Outcomes outcomes = std::exchange(_outcomes, {});
  std::erase_if(outcomes, [](const BaseEffectOutcome* outcome) { return outcome->FeedbackStep < 0; });
  Show(outcomes);
}
void FeedbackManager::FlushFeedbacks(int32_t feedbackStep) {
  EventProxy::StopCoroutine(_delayedFlush);
  const auto now = std::ranges::stable_partition(
      _outcomes, [&](const BaseEffectOutcome* outcome) { return outcome->FeedbackStep != feedbackStep; });
  const Outcomes outcomes(now.begin(), now.end());
  _outcomes.erase(now.begin(), now.end());
  Show(outcomes);
}

void FeedbackManager::FlushFeedbacksDelayed(float delay) {
  if (delay <= 0) return FlushFeedbacks();
  EventProxy::StopCoroutine(_delayedFlush);
  _delayedFlush = EventProxy::StartCoroutine(WaitAndFlush(delay));
}
Engine::Routine FeedbackManager::WaitAndFlush(float delay) {
  const auto hold = _view.Busy.Begin();
  co_await Engine::Seconds(delay);
  FlushFeedbacks();
}

void FeedbackManager::ResetFeedbackSystem() { Morvent::MessageRouter::RaiseMessage(ResetTextFeedbackSystemMessage()); }
void FeedbackManager::HideAllTextFeedback() { Morvent::MessageRouter::RaiseMessage(HideAllTextFeedbackMessage()); }

// ---- Converting outcomes

using Payloads = std::vector<std::unique_ptr<FeedbackPayload>>;

enum class On : uint8_t { Target, Perpetrator, Both };

// Converts the outcomes of one kind into payloads, and merges those that can be shown as one.
struct FeedbackKind {
  On Side;
  void (*Add)(const QuibVadovView& view, OutcomeView outcomes, On side, Payloads& allPayloads);
};

template <class Payload, class Outcome>
static Payload MakePayload(const QuibVadovView& view, const Outcome& outcome, const VadovCharacter& fighter) {
  Payload payload = [&] {
    if constexpr (std::constructible_from<Payload, const Outcome&>) {
      return Payload(outcome);
    } else {
      return Payload();
    }
  }();
  payload.SceneObject = view.Objects->GetSceneObject(fighter.UniqueId, /*excludeHelpers=*/true);
  payload.FeedbackStep = outcome.FeedbackStep;
  return payload;
}

template <class Payload, class Outcome>
static void Collect(const QuibVadovView& view, OutcomeView outcomes, On side, std::vector<Payload>& payloads) {
  for (const BaseEffectOutcome* any : outcomes) {
    const auto* outcome = any->As<Outcome>();
    if (!outcome) continue;
    if (side != On::Target) payloads.push_back(MakePayload<Payload>(view, *outcome, *outcome->Perpetrator));
    if (side != On::Perpetrator) payloads.push_back(MakePayload<Payload>(view, *outcome, *outcome->Target));
  }
}

template <class Payload>
static void Merge(std::vector<Payload>& payloads) {
  if constexpr (requires(Payload& earlier, const Payload& later) { earlier.Absorb(later); }) {
    for (size_t i = 0; i < payloads.size(); ++i) {
      const auto absorbed = std::remove_if(payloads.begin() + ptrdiff_t(i) + 1, payloads.end(),
                                           [&](const Payload& later) { return payloads[i].Absorb(later); });
      payloads.erase(absorbed, payloads.end());
    }
  }
}

template <class Payload, class... Outcome>
static void AddPayloads(const QuibVadovView& view, OutcomeView outcomes, On side, Payloads& allPayloads) {
  std::vector<Payload> payloads;
  (Collect<Payload, Outcome>(view, outcomes, side, payloads), ...);
  Merge(payloads);
  for (const Payload& payload : payloads) allPayloads.push_back(std::make_unique<Payload>(payload));
}

template <class Payload, class... Outcome>
static constexpr FeedbackKind MakeKind(On side = On::Target) {
  return {side, &AddPayloads<Payload, Outcome...>};
}

// In the order in which they are shown.
static constexpr FeedbackKind _kinds[] = {
    MakeKind<ChangeTurnMeterFeedbackPayload, ChangeTurnMeterOutcome>(),
    MakeKind<GrantAssistFeedbackPayload, RunAssistSkillOutcome>(On::Perpetrator),
    MakeKind<RemoveAssistFeedbackPayload, EndAssistOutcome>(On::Perpetrator),
    MakeKind<CounterFeedbackPayload, CounterOutcome>(On::Perpetrator),
    MakeKind<DamageFeedbackPayload, DamageOutcome, DamageOverTimeOutcome, DodgeOutcome>(),
    MakeKind<DamageImmunityFeedbackPayload, ImmunityOutcome>(),
    MakeKind<CooldownFeedbackPayload, DecreaseCooldownOutcome>(),
    MakeKind<GrantBossBuffFeedbackPayload, GrantBossBuffOutcome>(),
    MakeKind<GrantVadovEffectResistancePayload, GrantVadovEffectResistanceOutcome>(),
    MakeKind<GrantSpecialBuffFeedbackPayload, GrantSpecialBuffOutcome>(),
    MakeKind<GrantStatusEffectResistancePayload, GrantStatusEffectResistanceOutcome>(),
    MakeKind<HealFeedbackPayload, HealOutcome, HealOverTimeOutcome>(),
    MakeKind<HealthChangeFeedbackPayload, IHealthChangeOutcome>(),
    MakeKind<MissFeedbackPayload, MissOutcome>(),
    MakeKind<RemoveBossBuffFeedbackPayload, RemoveBossBuffOutcome>(),
    MakeKind<RemoveSpecialBuffFeedbackPayload, RemoveSpecialBuffOutcome>(),
    MakeKind<VadovEffectResistedPayload, ResistVadovEffectOutcome>(),
    MakeKind<VadovEffectAbsoluteResistedPayload, AbsoluteResistVadovEffectOutcome>(),
    MakeKind<StatusEffectResistedPayload, DebuffResistStatusEffectOutcome>(),
    MakeKind<StatusEffectAbsoluteResistedPayload, DebuffAbsoluteResistStatusEffectOutcome>(),
    MakeKind<StatusEffectAccuracyPayload, DebuffAccuracyStatusEffectOutcome>(),
    MakeKind<ApplyStatusEffectFeedbackPayload, StatusEffectAddOutcome, StatusEffectEndedOutcome>(),
    MakeKind<RemoveStatusFeedbackPayload, RemoveStatusOutcome>(),
    MakeKind<StealStatusFeedbackPayload, StealStatusOutcome>(),
    MakeKind<ConvertStatusFeedbackPayload, ConvertStatusOutcome>(),
    MakeKind<ScoreFeedbackPayload, ScoreOutcome>(On::Perpetrator),
    MakeKind<ScrambleFeedbackPayload, ScrambleEffectOutcome>(On::Both),
    MakeKind<VisualEffectFeedbackPayload, VisualEffectOutcome>(),
    MakeKind<ReviveFeedbackPayload, ReviveOutcome>(),
    MakeKind<SturdyFeedbackPayload, SturdyOutcome>(),
    MakeKind<BattleAchievementFeedbackPayload, BattleAchievementOutcome>(On::Perpetrator),
    MakeKind<AmbiancePayload, AmbianceOutcome>(),
};

// A miss is shown only if there is nothing else to show for the same fighter at the same step.
static bool ShouldShow(const FeedbackPayload& payload, const Payloads& all) {
  return !dynamic_cast<const MissFeedbackPayload*>(&payload) || std::ranges::none_of(all, [&](const auto& other) {
    return other.get() != &payload && other->MayBeMergedWith(payload);
  });
}

// An effect with a duration of 0 has never begun, so it isn't shown.
static bool HasLasted(const BaseEffectOutcome* outcome) {
  const auto* timed = dynamic_cast<const BaseTimedEffect*>(outcome->OriginatingEffect);
  return !timed || timed->Duration.Ticks != Interval<int32_t>(0);
}

// A revival is shown after all changes of health, and resets the bar to the health of the revived fighter. So the last
// change after the revival is shown again.
static void CorrectRevivedHealth(QuibVadovView& view, OutcomeView outcomes) {
  for (size_t i = 0; i < outcomes.size(); ++i) {
    if (!outcomes[i]->As<ReviveOutcome>()) continue;
    const IHealthChangeOutcome* last = nullptr;
    for (const BaseEffectOutcome* later : outcomes.subspan(i + 1)) {
      const auto* change = later->As<IHealthChangeOutcome>();
      if (change && change->Target == outcomes[i]->Target) last = change;
    }
    if (last) MakePayload<HealthChangeFeedbackPayload>(view, *last, *last->Target).DispatchFeedback(view);
  }
}

void FeedbackManager::Show(const Outcomes& outcomes) {
  Outcomes shown;
  std::ranges::copy_if(outcomes, std::back_inserter(shown), &HasLasted);
  Payloads payloads;
  for (const FeedbackKind& kind : _kinds) kind.Add(_view, shown, kind.Side, payloads);
  for (const auto& payload : payloads) {
    if (!ShouldShow(*payload, payloads)) continue;
    Engine::FrameClock::Guard("Something that has happened to a fighter can't be shown",
                              [&] { payload->DispatchFeedback(_view); });
  }
  CorrectRevivedHealth(_view, shown);
  _view.EffectFeedback->DispatchFeedbackClips();
}

}  // namespace Quib
