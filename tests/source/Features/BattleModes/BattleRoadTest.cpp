// How a battle begins while its server is asked, and how all hear of its end.
#include "framework/Messaging/MessageRouter.h"
#include "protocol/battle_parameters.h"
#include "source/Features/BattleModes/BattleFacade.h"
#include "source/Features/BattleModes/EndMatchFacade.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Features/Raids/RaidMessages.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Screens/UiFlowFacade.h"
#include "tests/support/OwnedItems.h"
#include "tests/support/TestBattle.h"

namespace Quib {
namespace {

using Battle::EVadovGameMode;

struct Stage : Engine::Object, IStageInfo {
  std::string GetEndMatchUIState() const override { return "END"; }
  std::string GetRegionId() const override { return ""; }
  std::string GetStageId() const override { return "stage"; }
};

struct BattleRoadTest : OwnedItemsTest {
  QueueService Queue;
  QuibStateManager Game;
  UiFlowFacade Flow;
  EndMatchFacade End{Queue, Game};
  EndMatchSystem System{End, Flow, Game};
  BattleFacade Facade{System, End, {}, Game, {}, CatalogueFacade, {}};
  std::string Heard;

  static std::shared_ptr<Battle::BattleInstance> MakeBattle(EVadovGameMode mode = EVadovGameMode::Campaign) {
    auto data = Battle::Support::MakeBattleData({{.Id = "a"}}, {{.Id = "b"}}, 0);
    data.GameMode = mode;
    return std::make_shared<Battle::BattleInstance>(std::move(data));
  }
  static Client::TBattleParameters Seed(int32_t seed) {
    Client::TBattleParameters parameters;
    parameters.Seed = seed;
    return parameters;
  }
  int32_t SeedOf(const Battle::BattleInstance& battle) const { return battle.InitializationData().Seed; }
};

TEST_F(BattleRoadTest, TheServersSeedFindsTheBattleWhicheverComesFirst) {
  for (const bool isReplyFirst : {true, false}) {
    Facade.BeginBattle([this] { Heard += "built "; });
    EXPECT_FALSE(Facade.ReadyForBattleStart);
    if (isReplyFirst) Facade.TakeReply(Seed(7));
    App.Frames(3);
    const auto battle = Facade.BattleInstanceToUpdateSeed = MakeBattle();
    if (!isReplyFirst) Facade.TakeReply(Seed(7));
    App.Frames(2);
    EXPECT_TRUE(Facade.ReadyForBattleStart);
    EXPECT_EQ(SeedOf(*battle), 7);
  }
  EXPECT_EQ(Heard, "built built ");
}

TEST_F(BattleRoadTest, ALaterBattleMakesTheReplyOfTheFormerOneVoid) {
  Facade.BeginBattle({});
  App.Frames(3);
  Facade.BeginBattle({});
  const auto battle = Facade.BattleInstanceToUpdateSeed = MakeBattle();
  Facade.TakeReply(Seed(1));
  App.Frames(3);
  EXPECT_FALSE(Facade.ReadyForBattleStart);
  EXPECT_EQ(SeedOf(*battle), 0);
  Facade.TakeReply(Seed(2));
  App.Frames(3);
  EXPECT_EQ(SeedOf(*battle), 2);
}

TEST_F(BattleRoadTest, ARefusedBattleLeadsBackOnce) {
  Game.RequestStateChange(GameState::Pranking);
  Facade.BeginBattle([this] { Heard += "built"; });
  Facade.AbandonBattle();  // before anything has happened
  App.Frames(3);
  EXPECT_EQ(Heard, "");
  EXPECT_EQ(Game.CurrentState(), GameState::Pranking);
  Facade.BeginBattle({});
  App.Frames(3);
  Facade.AbandonBattle();
  EXPECT_EQ(Game.CurrentState(), GameState::Home);
  Game.RequestStateChange(GameState::Pranking);
  Facade.AbandonBattle();
  EXPECT_EQ(Game.CurrentState(), GameState::Pranking);
}

TEST_F(BattleRoadTest, TheEndScreenHasWhatTheModeAnswers) {
  struct Case {
    EVadovGameMode Mode;
    bool IsSurrender, IsVictory;
    std::string Heard;
  };
  const Case cases[] = {{EVadovGameMode::Campaign, false, true, "answered "},
                        {EVadovGameMode::Campaign, true, false, "answered "},
                        {EVadovGameMode::Brawl, false, true, ""}};  // told by a message of its own
  const GIItemDropEntity::List drops{std::make_shared<GIItemDropEntity>("gold", 5)};
  System.OnEndMatchRequestResponseReceived.Add([this] { Heard += "answered "; });
  auto stage = std::make_shared<Stage>();
  System.SetCurrentStage(stage);
  for (const Case& one : cases) {
    Heard.clear();
    RewardsListener finished;
    stage->OnBattleFinished = [&](const auto&, int32_t stars, bool hasWon, bool isSurrender, RewardsListener listener) {
      EXPECT_EQ(stars, 2);
      EXPECT_EQ(hasWon, one.IsVictory);
      EXPECT_EQ(isSurrender, one.IsSurrender);
      finished = std::move(listener);
    };
    EndMatchMessage message{.EndedBattleInstance = MakeBattle(one.Mode), .Stars = 2, .WonBattle = true};
    message.IsSurrender = one.IsSurrender;
    Morvent::MessageRouter::RaiseMessage(message);
    EXPECT_TRUE(System.WaitingFinishedRequest);
    finished(drops);
    EXPECT_EQ(Heard, one.Heard);
  }
  Morvent::MessageRouter::RaiseMessage(TownRaidStatusMessage{.Status = EPlayerRaidState::Started, .Success = true});
  EXPECT_TRUE(System.WaitingFinishedRequest);
  Morvent::MessageRouter::RaiseMessage(TownRaidStatusMessage{
      .Status = EPlayerRaidState::Ended, .Success = true, .ItemDrops = drops, .TrophiesEarned = 9});
  EXPECT_FALSE(System.WaitingFinishedRequest);
  EXPECT_EQ(System.Trophies, 9);
  EXPECT_EQ(Heard, "answered ");
}

}  // namespace
}  // namespace Quib
