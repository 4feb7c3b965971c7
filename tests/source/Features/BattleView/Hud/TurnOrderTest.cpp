// The row of portraits that shows the next turns.
#include "source/Features/BattleView/Hud/TurnOrderTazoViewModel.h"
#include "source/Features/BattleView/StageMessages.h"
#include "tests/support/HudStage.h"

namespace Quib {
namespace {

struct TurnOrderTest : HudStage {
  // "pepee": two of the player's fighters and three enemies. In this test all of a side are of one kind.
  static std::vector<TurnOrderTazoContext> Turns(const std::string& sides) {
    std::vector<TurnOrderTazoContext> turns;
    for (const char side : sides) turns.push_back({.IsPlayer = side == 'p'});
    return turns;
  }
  static void Order(const std::string& sides, int32_t turn, std::optional<std::vector<int32_t>> scores = {}) {
    SendMessage(TurnOrderUpdateMessage{.TurnCount = turn, .TazoContexts = Turns(sides), .TurnScorePrediction = scores});
  }
  // The portraits from left to right, each with its side; in brackets who is out of the row.
  static std::string Row() {
    std::map<float, std::string> places;
    for (const auto* tazo : Engine::Scenes::FindAll<TurnOrderTazoViewModel>()) {
      const std::string text = tazo->Owner().Name.substr(4) + (tazo->Context().IsPlayer ? "p" : "e");
      const Engine::Vector3 position = tazo->Owner().Position();
      places[position.X] += position.Y > 690 ? "(" + text + ")" : text;
    }
    std::string row;
    for (const auto& [x, text] : places) row += text + " ";
    return row;
  }
};

TEST_F(TurnOrderTest, ItemsThatLeaveTheRowAreReused) {
  Order("pepe", 1);  // is ignored: the row has five places
  Wait();
  EXPECT_FALSE(CanRead("turn_number"));
  Order("pepee", 1);
  Wait();
  EXPECT_TRUE(CanRead("turn_number"));
  EXPECT_EQ(Row(), "1p 2e 3p 4e 5e ");
  Order("epepp", 2);
  Wait(0.36f);
  EXPECT_EQ(Row(), "1p 2e 3p 4e (5e) ");
  Wait(0.6f);
  EXPECT_EQ(Row(), "2e 1p 4e 3p 5p ");

  Order("ppeee", 3);
  Wait(0.1f);
  Order("ppeep", 4);  // the next one comes while they still move
  Wait(1);
  EXPECT_EQ(Row(), "1p 3p 2e 4e 5p ");
  Engine::Time::SetScale(3);  // so fast that the portraits jump to their places
  Order("epeep", 5);
  EXPECT_EQ(Row(), "2e 1p 4e 5e 3p ");
  Engine::Time::SetScale(1);
}

TEST_F(TurnOrderTest, AFighterListedTwiceShowsTheStatusesOfEachTurn) {
  const auto frozen = [] {
    std::string names;
    for (const auto* tazo : Engine::Scenes::FindAll<TurnOrderTazoViewModel>()) {
      if (tazo->ShowFrozen) names += tazo->Owner().Name.substr(4);
    }
    return names;
  };
  const auto freeze = [](const std::string& sides) {
    auto turns = Turns(sides);
    turns[0].IsFrozen = true;  // the ice has melted by the second turn
    SendMessage(TurnOrderStatusEffectsMessage{turns});
  };
  Order("pepee", 1);
  Wait();
  freeze("pepee");
  EXPECT_EQ(frozen(), "1");
  Order("epepe", 2);  // the second portrait becomes the first
  freeze("epepe");
  EXPECT_EQ(frozen(), "2");
  Wait(1);
  EXPECT_EQ(frozen(), "2");
}

TEST_F(TurnOrderTest, TurnsCanShowScorePoints) {
  Order("pepee", 1, std::vector<int32_t>{5, 0, 3, -2, 0});
  Wait();
  EXPECT_TRUE(CanRead("+5") && CanRead("+3") && CanRead("-2"));
  EXPECT_FALSE(CanRead("0") || CanRead("+0"));
  Order("pepee", 2, std::vector<int32_t>{0, 0, 0, 0, 0});
  Wait();
  EXPECT_TRUE(CanRead("+0"));
}

TEST_F(TurnOrderTest, TheTurnOrderIsHiddenInCloseUpsAndHasAnInfoText) {
  SendMessage(ShowAvatarMessage());
  Wait();
  EXPECT_FALSE(CanRead("turn_number"));  // no order has arrived yet
  Order("pepee", 1);
  SendMessage(EnterVadovCameraMessage());
  Wait();
  EXPECT_FALSE(CanRead("turn_number"));
  SendMessage(ExitVadovCameraMessage());
  Wait();
  EXPECT_TRUE(CanRead("turn_number"));
  Tap("Info");
  Wait();
  EXPECT_TRUE(CanRead("turn_order_info_text"));
  Wait(7);
  EXPECT_FALSE(CanRead("turn_order_info_text"));
}

}  // namespace
}  // namespace Quib
