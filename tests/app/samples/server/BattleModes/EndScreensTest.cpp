// The end screens in less common cases.
#include <random>

#include "source/Features/BattleModes/ScoreFacade.h"
#include "source/Features/Zaph/ZaphBattleModeFacade.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"
#include "tests/app/samples/server/BattleModes/ModeTable.h"
#include "tests/app/samples/server/BattleModes/TappedEnds.h"

namespace Quib {
namespace {

struct EndScreensTest : TappedEnds {
  // Fights a battle. `report` can change the data that the end screen shows.
  bool End(const std::string& mode, const std::function<void(EndMatchSystem&)>& report = [](auto&) {}) {
    const Engine::Callback<void()> handled = [report] { report(*PlayedModes::End()); };
    PlayedModes::End()->OnEndMatchRequestResponseReceived.Add(handled);
    const bool isOver = Fight(mode);
    PlayedModes::End()->OnEndMatchRequestResponseReceived.Remove(handled);
    const bool hasResponse = WaitForResponses();
    Wait(5);
    return isOver && hasResponse;
  }
  static std::shared_ptr<GIItemDropEntity> Drop(const std::string& itemId, int32_t amount) {
    return std::make_shared<GIItemDropEntity>(itemId, amount);
  }
};

TEST_F(EndScreensTest, RewardsThatExceedARowCanBeScrolled) {
  ASSERT_TRUE(End("campaign", [](EndMatchSystem& end) {
    end.Rewards.clear();
    int32_t amount = 100;
    for (const char* item : {"gold", "gems", "trophies", "masks", "ticket", "golden_ticket", "campaign_energy",
                             "potion_small", "potion_large", "wood", "iron", "atom_north"}) {
      end.Rewards.push_back(Drop(item, ++amount));
    }
  }));
  EXPECT_TRUE(CanRead("101")) << Texts();
  EXPECT_FALSE(CanRead("112"));
  Swipe({1000, 170}, {300, 170});
  Wait();
  EXPECT_TRUE(CanRead("112")) << Texts();
  EXPECT_TRUE(Leave());
}

TEST_F(EndScreensTest, RewardsAreListedEvenIfTheirTablesFailToLoad) {
  Server.InjectFault("/infobutton/listHashInfo", Samples::Fault::Refused, 10);
  ASSERT_TRUE(End("campaign"));
  if (CanTap("OK")) Tap("OK");
  Wait(2);
  EXPECT_TRUE(CanRead("300")) << Texts();
  EXPECT_TRUE(Leave());
  Server.InjectFault("/infobutton/listHashInfo", Samples::Fault::Refused, 10);
  RestartClimb(*this);
  ASSERT_TRUE(End("tower"));
  if (CanTap("OK")) Tap("OK");
  Wait(2);
  EXPECT_TRUE(CanRead("50")) << Texts();
  EXPECT_TRUE(Leave());
}

// A stage of a new mode, which implements only the required functions.
struct PlainStage : IStageInfo {
  std::string GetRegionId() const override { return ""; }
  std::string GetStageId() const override { return "plain"; }
};
TEST_F(EndScreensTest, RewardsAreShownForAnyKindOfStage) {
  UnseenBattle::Begins.Add([](auto&) {
    const auto plain = std::make_shared<PlainStage>();
    plain->OnBattleFinished = PlayedModes::End()->Stage()->OnBattleFinished;
    PlayedModes::End()->SetCurrentStage(plain);
  });
  ASSERT_TRUE(End("campaign"));
  EXPECT_TRUE(CanRead("300")) << Texts();
  EXPECT_TRUE(Leave());
}

TEST_F(EndScreensTest, OnlyRaidsShowWhenTheirRewardLimitResets) {
  ASSERT_TRUE(End("raid", [this](EndMatchSystem& end) {
    end.AtRewardLimit = true;
    end.NextRewardReset = Server.Time() + 30 * Day + Hour + 30 * Minute;
  }));
  EXPECT_TRUE(CanRead("That's all the raid rewards for now. More in 30d 1h.")) << Texts();
  EXPECT_FALSE(CanRead("150"));
  EXPECT_TRUE(Leave());
  ASSERT_TRUE(End("campaign"));
  EXPECT_TRUE(CanRead("300")) << Texts();
  EXPECT_TRUE(Leave());
}

TEST_F(EndScreensTest, ANewBestScoreIsAnnouncedOnlyIfItIsHigher) {
  ModePlayer::Stage = "crew_shallows";
  for (const int32_t battle : {1, 2, 3}) {
    SCOPED_TRACE(battle);
    int64_t best = 0;
    UnseenBattle::Begins.Add([&best](auto&) {
      const auto stage = Locator().Resolve<ZaphBattleModeFacade>()->GetStageData();
      best = ZaphEventFacade::GetHighestScoreFromEvent(*stage->RelatedEvent);
    });
    ASSERT_TRUE(End("zaph"));
    UnseenBattle::Begins.Clear();
    EXPECT_EQ(battle == 1, best == 0);
    EXPECT_EQ(CanRead("New best!"), Locator().Resolve<ScoreFacade>()->GetTotalScorePoints() > best) << Texts();
    EXPECT_TRUE(CanRead("A hundred points")) << Texts();  // the player's achievement
    EXPECT_TRUE(Leave());
  }
}

TEST_F(EndScreensTest, RewardsOfALostBossBattleDoNotCoverTheScore) {
  ModePlayer::Stage = "crew_shallows";
  ModePlayer::Team = {"wall"};
  ASSERT_TRUE(End("zaph", [](EndMatchSystem& end) {
    end.Rewards.clear();
    for (int32_t amount = 101; amount <= 108; ++amount) end.Rewards.push_back(Drop("gold", amount));
  }));
  EXPECT_TRUE(CanRead("DEFEAT") && CanRead("Total") && CanRead("0")) << Texts();
  EXPECT_TRUE(CanRead("101") && CanRead("108") && CanTap("Continue")) << Texts();
  EXPECT_TRUE(Leave());
}

// The exit button must stay beside them.
TEST_F(EndScreensTest, BossRewardsThatExceedARowCanBeScrolled) {
  ModePlayer::Stage = "crew_shallows";
  for (const char* hero : {"chief", "wall"}) {
    SCOPED_TRACE(hero);
    ModePlayer::Team = {hero};
    ASSERT_TRUE(End("zaph", [](EndMatchSystem& end) {
      end.Rewards.clear();
      for (int32_t amount = 101; amount <= 110; ++amount) end.Rewards.push_back(Drop("gold", amount));
    }));
    EXPECT_TRUE(CanRead("101") && !CanRead("110") && CanTap("Continue")) << Texts();
    const Engine::Vector2 position = Kestrix::Pandrel::TargetFinder::PlaceOf("107");
    Swipe(position, {position.X - 500, position.Y});
    Wait();
    EXPECT_TRUE(CanRead("110") && !CanRead("101") && CanTap("Continue")) << Texts();
    EXPECT_TRUE(Leave());
  }
}

TEST_F(EndScreensTest, AWarNodeWithoutBombsGivesOnePointForTheVictory) {
  const auto war = std::ranges::find(FoughtModes, "war", &PlayedMode::Name);
  ModePlayer::Stage = war->Stage;
  war->Prepare(*this);
  ASSERT_TRUE(End("war"));
  EXPECT_TRUE(CanRead("Destroyed!") && CanRead("+1")) << Texts();
  EXPECT_TRUE(Leave());
}

TEST_F(EndScreensTest, ALostTowerBattleCanBeRepeated) {
  ModePlayer::Team = {"wall"};
  RestartClimb(*this);
  ASSERT_TRUE(End("tower"));
  ASSERT_TRUE(CanRead("In your stash")) << Texts();
  Tap("Try again");
  EXPECT_TRUE(App->FramesUntil([] { return State() == GameState::Home && !Shows("LOADING_01"); }));
}

TEST_F(EndScreensTest, TryAgainInAnEndedTowerLeadsHome) {
  for (const int64_t end : {0, 1}) {  // never, long ago
    SCOPED_TRACE(end);
    Server.AlterResponses([end](Client::TBase& record) {
      auto* towers = dynamic_cast<Client::TEvaluateEnduranceTowerResponse*>(&record);
      if (!towers) return;
      for (Client::TPlayerEnduranceTowerEvent& event : towers->ActiveEvents) event.EndDate = end;
    });
    Locator().Resolve<EnduranceTowerFacade>()->RequestRefreshEvaluate();
    ModePlayer::Team = {"wall"};
    RestartClimb(*this);
    ASSERT_TRUE(End("tower"));
    Tap("Try again");
    EXPECT_TRUE(App->FramesUntil([] { return State() == GameState::Home && !Shows("LOADING_01"); }));
    Wait(3);
    EXPECT_EQ(Shows("SET_ATTACKERS"), end == 0) << Texts();
    EXPECT_TRUE(GoHome());
  }
}

TEST_F(EndScreensTest, RandomTapsNeverBlockTheWayOut) {
  std::mt19937 random(43);
  const auto any = [&](int32_t count) { return float(random() % uint32_t(count)); };
  const int32_t rounds = std::getenv("LONG_RUNS") ? 30 : 1;
  for (int32_t round = 0; round < rounds; ++round) {
    for (const PlayedMode& mode : FoughtModes) {
      SCOPED_TRACE(mode.Name);
      ModePlayer::Stage = mode.Stage;
      mode.Prepare(*this);
      ASSERT_TRUE(Fight(mode.Name));
      for (int32_t i = 0; i < 60 && State() == GameState::Pranking; ++i) {
        TapAt({any(1280), any(720)});
        App->Frames(int32_t(any(20)));
        if (any(9) < 1) PressBackKey();
      }
      ASSERT_TRUE(TapOut({"Continue", "Close", "OK"})) << Texts();
    }
  }
}

}  // namespace
}  // namespace Quib
