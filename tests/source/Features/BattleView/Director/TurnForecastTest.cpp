/*
 * Checks the forecast of the next five turns, and of the score changes that go with them, against
 * the rules of the battle. Forecasts become short strings, so that order, frozen marks and stunned
 * marks are compared at once. One test plays whole battles and compares recorded forecasts with
 * the turns that followed; the others set up a small model and state the expected result by hand.
 */
#include "source/Features/BattleView/Director/TurnForecast.h"

#include <gtest/gtest.h>

#include "source/Battle/Score/ScoringRules.h"
#include "tests/source/Battle/Statuses/StatusBattle.h"
#include "tests/support/TestBattle.h"

namespace Quib {

using namespace Battle;

// A star marks a frozen fighter and an exclamation mark a stunned one, as in "bob*! ann ". The
// space after each name lets single names be joined into a string of the same form.
static std::string Names(const TurnForecast& turns) {
  std::string names;
  for (const PredictedTurn& turn : turns) {
    names += turn.Character->Name + (turn.IsFrozen ? "*" : "") + (turn.IsStunned ? "!" : "") + " ";
  }
  return names;
}

// Records the forecast at each turn.
struct ForecastRecorder : Engine::Object {
  std::vector<std::string> Predicted, Played;
  void HandleEvent(BattleInstance& battle, const VadovFlowEventArgs& e) {
    const auto* turn = e.VadovFlowEvent->As<TurnStartFlowEvent>();
    if (!turn) return;
    // The forecast is made from the live model while the turn starts, so it begins with the
    // attacker of this turn. Both lists grow together: entry i of Predicted belongs to entry i of
    // Played.
    Predicted.push_back(Names(PredictTurns(*battle.VadovModel, turn->Attacker)));
    Played.push_back(turn->Attacker->Name + " ");
  }
};

TEST(TurnForecastTest, TheForecastMatchesTheActualTurns) {
  // The speeds lie far below, near and far above those of the other three fighters, so ann acts
  // rarely in one battle and very often in another.
  for (const int32_t speed : {3, 40, 100, 260, 900}) {
    Support::TestBattle battle({{.Id = "ann", .Health = 3000, .Speed = speed, .Skills = {Support::Strike()}},
                                {.Id = "bob", .Health = 3000, .Speed = 101, .Skills = {Support::Strike()}}},
                               {{.Id = "cid", .Health = 3000, .Speed = 100, .Skills = {Support::Strike()}},
                                {.Id = "dan", .Health = 3000, .Speed = 67, .Skills = {Support::Strike()}}});
    ForecastRecorder recorder;
    battle.Instance.BattleEvent.Add(Engine::Bind<&ForecastRecorder::HandleEvent>(&recorder));
    battle.Play();
    // Guards the indexes below: the last forecast that is compared is number 14, which reads the
    // played turns 14 to 18.
    ASSERT_GT(recorder.Played.size(), 20u);
    for (size_t i = 0; i + 5 < 20; ++i) {
      std::string played;
      for (size_t k = i; k < i + 5; ++k) played += recorder.Played[k];
      EXPECT_EQ(recorder.Predicted[i], played) << speed << " turn " << i;
    }
  }
}

TEST(TurnForecastTest, DefeatedOrImmobileFightersHaveNoTurn) {
  const auto model = Support::MakeModel({{.Id = "ann", .Skills = {Support::Strike()}}, {.Id = "bob"}},
                                        {{.Id = "cid", .Skills = {Support::Strike()}}});
  VadovCharacter &ann = *model->Team1[0], &cid = *model->Team2[0];
  EXPECT_EQ(Names(PredictTurns(*model, nullptr)), "ann cid ann cid ann ");  // Bob has no skill
  // A given attacker takes the first place, and the usual alternation goes on from there.
  EXPECT_EQ(Names(PredictTurns(*model, &cid)), "cid ann cid ann cid ");
  cid.Damage(1000);
  // The forecast keeps its five places, so the one fighter left fills them all.
  EXPECT_EQ(Names(PredictTurns(*model, nullptr)), "ann ann ann ann ann ");
  ann.Damage(1000);
  EXPECT_EQ(Names(PredictTurns(*model, nullptr)), "");
}

TEST(TurnForecastTest, AStatusIsShownAsLongAsItLasts) {
  Support::StatusBattle battle({.Id = "ann", .Skills = {Support::Strike()}},
                               {.Id = "bob", .Speed = 200, .Skills = {Support::Strike()}});
  // Ticks are used up by bob's own turns, not by ann's: his first turn shows both statuses, his
  // second one the frozen mark alone, and his third one none.
  battle.Apply(battle.Defender, {EStatusEffectType::Frozen}, /*ticks=*/2);
  battle.Apply(battle.Defender, {EStatusEffectType::Stun}, 1);
  EXPECT_EQ(Names(PredictTurns(*battle.Model, nullptr)), "bob*! ann bob* bob ann ");
}

TEST(TurnForecastTest, TheForecastScoreDependsOnTheLastTurn) {
  const auto rule = [](int32_t points, int32_t minimum, int32_t maximum) {
    // A maximum of -1 means no upper limit.
    return std::make_shared<BattleTurnsScoringRule>("", "", points, minimum, maximum);
  };
  const auto scores = [](std::vector<std::shared_ptr<IScoringRule>> rules, int32_t turn) {
    BattleInstanceData data = Support::MakeBattleData({{.Id = "ann"}}, {{.Id = "bob"}}, 1);
    data.ScoringRules = std::move(rules);
    return PredictScores(BattleInstance(std::move(data)), turn);
  };
  using Scores = std::vector<int32_t>;
  const auto both = std::vector<std::shared_ptr<IScoringRule>>{rule(30, 0, 5), rule(10, 3, -1)};
  // The first number is the score if the battle ends in the given turn, and the others are the
  // changes from turn to turn. The totals for turns 2 to 6 are 30, 40, 40, 40 and 10: the second
  // rule joins in turn 3 and the first one ends after turn 5.
  EXPECT_EQ(scores(both, 2), (Scores{30, 10, 0, 0, -30}));
  EXPECT_EQ(scores(both, 6), (Scores{10, 0, 0, 0, 0}));
  // The places stand for turns 6 to 10, so the points for turn 9 appear in the fourth.
  EXPECT_EQ(scores({rule(10, 9, -1)}, 6), (Scores{0, 0, 0, 10, 0}));
  EXPECT_EQ(scores({}, 2), std::nullopt);
}

}  // namespace Quib
