// How the outcomes of a skill are shown on the fighters.
#include <gtest/gtest.h>

#include "framework/Messaging/MessageRouter.h"
#include "source/Battle/Score/BattleAchievements.h"
#include "source/Features/BattleView/Feedback/BattleEffectFeedbackManager.h"
#include "source/Features/BattleView/Feedback/FeedbackManager.h"
#include "source/Features/BattleView/Feedback/FeedbackPayloads.h"
#include "source/Features/BattleView/StatusBarMessages.h"
#include "tests/support/BattleStage.h"
#include "tests/support/OneAgainstOne.h"

namespace Quib {

using namespace Battle;
using Morvent::MessageRouter;

// Records what the feedback managers send as one line of text, so that a test can check content
// and order together. Outcomes gather in the context of Fight; Hold gives them to the manager,
// Flush also has them shown and returns the line.
struct FeedbackTest : testing::Test, BattleStage {
  Support::OneAgainstOne Fight{{.Id = "ann"}, {.Id = "bob"}};
  VadovCharacter &Ann = Fight.Attacker, &Bob = Fight.Defender;
  std::string Reported;  // "bob Hit 200, bob 800"

  FeedbackTest() {
    Fighter(Ann.UniqueId, EVadovTeam::Team1);
    Fighter(Bob.UniqueId, EVadovTeam::Team2);
    MessageRouter::AddListener<TextFeedbackMessageDamageFeedbackPayload>([this](const auto& reported) {
      const DamageFeedbackPayload& damage = *reported.FeedbackPayload;
      Report(reported.SceneObject,
             Engine::EnumName(damage.OutcomeModifier) + " " + std::to_string(damage.DamageAmount));
    });
    MessageRouter::AddListener<HealthStatusBarMessage>(
        [this](const auto& bar) { Report(bar.SceneObject, std::to_string(bar.Current)); });
    MessageRouter::AddListener<TextFeedbackMessageApplyStatusEffectFeedbackPayload>([this](const auto& reported) {
      const ApplyStatusEffectFeedbackPayload& effect = *reported.FeedbackPayload;
      Report(reported.SceneObject,
             Engine::EnumName(effect.StatusEffectType) + " x" + std::to_string(effect.ChangeCount) + " text");
    });
    MessageRouter::AddListener<StatusEffectStatusBarMessage>([this](const auto& bar) {
      Report(bar.SceneObject, Engine::EnumName(bar.StatusEffectType) + " " + std::to_string(bar.ChangeCount));
    });
    MessageRouter::AddListener<TextFeedbackMessage>(
        [this](const auto& text) { Report(text.SceneObject, text.LocalizationKey); });
    MessageRouter::AddListener<ActionTimerStatusBarMessage>([this](const auto& bar) {
      Report(bar.SceneObject, Engine::Format("{0} to {1} in {2:0.0} s", bar.FromValue, bar.ToValue, bar.Duration));
    });
  }
  void Report(const Engine::Ref<ISceneObject>& fighter, const std::string& what) {
    Reported += (Reported.empty() ? "" : ", ") + fighter->Identifier().substr(0, 3) + " " + what;
  }

  // The effect lives in the arena of the fight's model, so the returned reference outlives this
  // call; set can fill in further fields.
  template <class Effect, class Set = Support::AsItIs>
  const Effect& MakeEffect(int32_t step, Set set = {}) {
    auto& effect = Fight.Model->Arena.Make<Effect>();
    effect.FeedbackStep = step;
    set(effect);
    return effect;
  }
  void Damage(VadovCharacter& target, int32_t amount, int32_t step = 1, bool isCritical = false) {
    // Health has to be noted before the blow; afterwards the target no longer knows what it had.
    const HealthBefore before(target);
    target.Damage(amount);
    auto& outcome = Fight.Context.AddOutcome<DamageOutcome>(before, MakeEffect<DamageEffect>(step), Ann, target);
    outcome.Delta = amount;
    outcome.IsCriticalHit = isCritical;
  }
  StatusEffectUnit& Status(EStatusEffectType type, int32_t ticks = 2) {
    return Fight.Model->Arena.Make<StatusEffectUnit>(type, EffectDuration{EDurationTickEvent::TurnEnd, Interval(ticks)},
                                                     MakeEffect<ApplyStatusEffect>(1));
  }
  void Begin(EStatusEffectType type, EActiveEffectEvent source = EActiveEffectEvent::Apply) {
    Fight.Context.AddOutcome<StatusEffectAddOutcome>(Status(type), Ann, Bob).SourceEvent = source;
  }
  void End(EStatusEffectType type) { Fight.Context.AddOutcome<StatusEffectEndedOutcome>(Status(type), Ann, Bob); }
  void Hold() {  // hands over what has happened since the last call, without showing it
    View->Feedback->ProcessFeedbacks(Fight.Context.NewOutcomes);
    // Cleared so that the next call doesn't hand over the same outcomes again.
    Fight.Context.NewOutcomes.clear();
  }
  std::string Flush(std::optional<int32_t> step = {}) {
    Hold();
    step ? View->Feedback->FlushFeedbacks(*step) : View->Feedback->FlushFeedbacks();
    return std::exchange(Reported, "");
  }
};

TEST_F(FeedbackTest, SimultaneousDamageIsShownAsOneNumber) {
  Damage(Bob, 120);
  Damage(Bob, 80, 1, /*isCritical=*/true);
  Fight.Context.AddOutcome<DodgeOutcome>(MakeEffect<DamageEffect>(1), Ann, Bob);
  Damage(Ann, 10);
  // 120 + 80 = 200, and one critical hit marks the whole sum. The dodge gets no text beside the
  // damage. The bars follow after all texts and keep the single steps: 1000 - 120 = 880, then 800.
  EXPECT_EQ(Flush(), "bob CriticalHit 200, ann Hit 10, bob 880, bob 800, ann 990");
}

TEST_F(FeedbackTest, AFighterHitWhileRevivingShowsTheRemainingHealth) {
  MessageRouter::AddListener<ActivateStatusBarMessage>(
      [this](const auto& bar) { Report(bar.SceneObject, "back with " + std::to_string(bar.CurrentHealth)); });
  Damage(Bob, 1000);
  Bob.Revive(300);
  Fight.Context.AddOutcome<ReviveOutcome>(MakeEffect<ReviveEffect>(1), Bob, Bob);
  Damage(Bob, 50);
  // The texts merge into 1000 + 50 = 1050. The bar first falls to 0 and 250; its activation then
  // carries the 300 of the revival, so 250 has to be sent once more.
  EXPECT_EQ(Flush(), "bob Hit 1050, bob 0, bob 250, bob back with 300, bob 250");
}

TEST_F(FeedbackTest, DamageIsShownInItsStep) {
  Damage(Bob, 1, -1);
  Damage(Bob, 2, 2);
  Damage(Bob, 3, 1);
  // Only step 2 is shown, but the bar says 997 because the health already lacks the hit of 1: 1000
  // - 1 - 2. That hit, of step -1, appears in none of the later results.
  EXPECT_EQ(Flush(2), "bob Hit 2, bob 997");
  EXPECT_EQ(Flush(), "bob Hit 3, bob 994");
  EXPECT_EQ(Flush(), "");
  Damage(Bob, 4, -1);
  EXPECT_EQ(Flush(-1), "bob Hit 4, bob 990");
}

TEST_F(FeedbackTest, TheBattleWaitsForDelayedDamageToBeShown) {
  Damage(Bob, 1);
  Hold();
  View->Feedback->FlushFeedbacksDelayed(0.5f);
  App->Frames(20);
  EXPECT_TRUE(View->Busy.IsBusy());
  // Damage handed over during the delay joins the pending text: 1 + 2 = 3.
  Damage(Bob, 2);
  Hold();
  EXPECT_EQ(Reported, "");
  App->Frames(10);
  EXPECT_EQ(std::exchange(Reported, ""), "bob Hit 3, bob 999, bob 997");
  EXPECT_FALSE(View->Busy.IsBusy());

  Damage(Bob, 1, 3);
  Damage(Bob, 1, 4);
  Hold();
  View->Feedback->FlushFeedbacksDelayed(0.5f);
  // Showing step 3 at once replaces the pending delayed showing: the battle stops waiting, and the
  // hit of step 4 doesn't appear 40 frames later either.
  EXPECT_EQ(Flush(3), "bob Hit 1, bob 996");
  EXPECT_FALSE(View->Busy.IsBusy());
  App->Frames(40);
  EXPECT_EQ(Reported, "");
}

TEST_F(FeedbackTest, AMissIsShownOnlyWithoutOtherEffects) {
  const auto& effect = MakeEffect<DamageEffect>(1);
  Fight.Context.AddOutcome<MissOutcome>(effect, Ann, Bob);
  Fight.Context.AddOutcome<MissOutcome>(effect, Ann, Bob);
  EXPECT_EQ(Flush(), "bob Miss 0");
  Fight.Context.AddOutcome<MissOutcome>(effect, Ann, Bob);
  Fight.Context.AddOutcome<MissOutcome>(effect, Bob, Ann);
  Begin(EStatusEffectType::AttackUp);
  // Bob's miss is dropped because AttackUp reached him in the same batch; Ann has nothing else, so
  // hers stays.
  EXPECT_EQ(Flush(), "ann Miss 0, bob AttackUp 1, bob AttackUp x1 text");
}

TEST_F(FeedbackTest, StartingAndEndingStacksAreShownSeparately) {
  Begin(EStatusEffectType::AttackUp);
  Begin(EStatusEffectType::AttackUp);
  End(EStatusEffectType::AttackUp);
  Begin(EStatusEffectType::AttackUp, EActiveEffectEvent::Scramble);
  // Of three starts, the two applied ones add up and get a text. The scrambled one only changes
  // the bar, by 1, and the end is sent as -1 instead of being subtracted from the starts.
  EXPECT_EQ(Flush(), "bob AttackUp 2, bob AttackUp x2 text, bob AttackUp 1, bob AttackUp -1");
  Fight.Context.AddOutcome<StatusEffectAddOutcome>(Status(EStatusEffectType::Stun, 0), Ann, Bob);
  EXPECT_EQ(Flush(), "");  // a status of no turns has never begun
}

TEST_F(FeedbackTest, TheTurnMeterMovesFromTheEarliestToTheLastValue) {
  const auto change = [&](float from, float to) {
    auto& outcome = Fight.Context.AddOutcome<ChangeTurnMeterOutcome>(MakeEffect<DamageEffect>(1), Ann, Bob);
    outcome.From = CustomFloat(int32_t(from));
    outcome.To = CustomFloat(int32_t(to));
  };
  // The second change starts where the first ends, so both become one move from 80 to 30, without
  // a stop at 60.
  change(80, 60);
  change(60, 30);
  EXPECT_EQ(Flush(), "bob 80 to 30 in 0.5 s");
}

TEST_F(FeedbackTest, OneOfSeveralTextsIsChosenAtRandom) {
  std::set<std::string> said;
  // The empty part between the two commas must never be chosen. With three equally likely texts,
  // 60 draws miss one of them with a chance of about 3 * (2/3)^60, less than one in a billion.
  for (int32_t i = 0; i < 60; ++i) {
    const auto& effect =
        MakeEffect<VisualVadovEffect>(1, [](VisualVadovEffect& visual) { visual.Parameter1 = "boom,,bang,crash"; });
    Fight.Context.AddOutcome<VisualEffectOutcome>(effect, Ann, Bob);
    said.insert(Flush());
  }
  EXPECT_EQ(said, (std::set<std::string>{"bob boom", "bob bang", "bob crash"}));
}

}  // namespace Quib
