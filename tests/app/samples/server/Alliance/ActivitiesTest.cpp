// An alliance's activities: its check-ins, its crate, and the rankings that it competes in.
#include "app/samples/server/Alliances.h"
#include "protocol/odds_disclosure.h"
#include "protocol/player_live_ops.h"
#include "source/Features/Alliance/Events/AllianceEventActivityItemViewModel.h"
#include "source/Features/Alliance/Events/AllianceEventActivityViewModel.h"
#include "source/Features/Alliance/PlayerItemAllianceEvent.h"
#include "source/Features/LiveOps/LiveOpsEventService.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "tests/app/samples/server/Alliance/AllianceGame.h"
#include "tests/support/RandomLives.h"
#include "tests/support/RandomTaps.h"

namespace Quib {
namespace {

using Samples::Fault;
constexpr int64_t _day = 24 * 60 * 60 * 1000;

struct ActivitiesTest : AllianceGame {
  void Enter() {
    The<AllianceFacade>()->JoinAlliance("Foxes", {}, {});
    WaitForResponses();
    Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::AddCratePoints(call, 60); });
    The<InventoryFacade>()->UpdatePlayerModels({});
    ASSERT_TRUE(WaitInRealTime([] { return !The<AllianceFacade>()->GetPlayerAllianceEvents().empty(); }));
    The<AllianceFacade>()->OpenAllianceUI();
    Rest();
  }
};

TEST_F(ActivitiesTest, ACheckInAlsoClaimsYesterdaysReward) {
  Enter();
  Tap("Claim");
  Rest();
  ASSERT_TRUE(Shows("ALLIANCE_CHECK_IN_POPUP") && Texts().find("Days in a row") != std::string::npos) << Texts();
  Tap("Claim and check in");
  Rest();
  Wait(2);
  Tap("Continue");
  Wait(1);
  EXPECT_TRUE(CanRead("You're checked in!")) << Texts();
  Tap("You're checked in!");
  Wait();
  EXPECT_TRUE(Texts().find("Today: ") != std::string::npos && CanRead("Next in") && !CanTap("Check in")) << Texts();
  Tap("OtherDay");
  Wait();
  EXPECT_NE(Texts().find("Yesterday: "), std::string::npos) << Texts();
  PressBackKey();
  Wait();
  EXPECT_TRUE(CanSee("ALLIANCE_JOINED_ACTIVITIES"));
}

TEST_F(ActivitiesTest, TheAlliancesCrateCanBeFollowedUntilItIsClaimed) {
  Enter();
  Tap("Info");
  Rest();
  EXPECT_TRUE(Shows("GENERIC_INFO_POPUP_ALLIANCE_CRATE"));
  PressBackKey();
  Wait();
  Tap("Win raids to fill it together!");
  Rest();
  EXPECT_TRUE(CanSee("PRIZE_BATTLE"));
  PressBackKey();
  Rest();
  The<AllianceFacade>()->OpenAllianceUI();
  Rest();
  Swipe({180, 150}, {180, 600});
  Wait(2);
  EXPECT_TRUE(CanRead("Alliance cup") && CanRead("Alliance hunt")) << Texts();
  Tap("Every member's stars count. Set sail together!");
  Rest();
  EXPECT_TRUE(Shows("LEADERBOARDS"));
  PressBackKey();
  Rest();
  The<AllianceFacade>()->OpenAllianceUI();
  Rest();

  Server.AdvanceTime(2 * _day);
  The<InventoryFacade>()->UpdatePlayerModels({});
  Rest();
  Swipe({180, 600}, {180, 150});  // back to the first cards
  Wait(2);
  Server.InjectFault("/alliance/crate/claim", Fault::Refused);
  Tap("Your crate is ready!");
  Rest();
  ASSERT_TRUE(!Shows("CRATES_POPUP") && CanTap("OK")) << Texts();
  Tap("OK");
  Rest();
  EXPECT_TRUE(CanTap("Your crate is ready!")) << Texts();
  Tap("Info");
  Rest();
  Tap("Claim");
  Rest();
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Collect"); })) << Texts();
  Tap("Collect");
  Rest();
  EXPECT_TRUE(CanRead("Check-in") && !CanRead("Alliance crate")) << Texts();
}

// Each event of the crate is followed by the next one.
TEST_F(ActivitiesTest, TheCrateOnTheScreenFollowsItsEvent) {
  const auto pass = [this](int64_t time) {
    Server.AdvanceTime(time);
    The<LiveOpsEventService>()->RequestLiveOpsEventsUpdate(true);
    Rest();
  };
  Enter();
  EXPECT_TRUE(CanRead("Win raids to fill it together!")) << Texts();
  pass(2 * _day);
  EXPECT_TRUE(CanRead("Your crate is ready!")) << Texts();
  pass(_day);
  EXPECT_FALSE(CanRead("Your crate is ready!")) << Texts();
}

// The list reuses its cards for other events.
TEST_F(ActivitiesTest, ACardShowsTheStateAndLevelOfItsCrate) {
  using State = Client::TELiveOpsEventState;
  Enter();
  auto* card = Engine::Scenes::FindAll<AllianceEventActivityItemViewModel>().at(0);
  const struct {
    State EventState;
    int32_t Score;
    EAllianceActivity Activity;
    int32_t Level, NextLevel;
    std::string Crate;
  } cases[] = {{State::PREVIEW, 0, EAllianceActivity::CratePreviewed, 0, 0, "crate_gold"},
               {State::STARTED, 60, EAllianceActivity::CrateInProgress, 1, 1, "crate_wood"},
               {State::STARTED, 100, EAllianceActivity::CrateInProgress, 1, 2, "crate_wood"},
               {State::STARTED, 5000, EAllianceActivity::CrateClaimable, 2, 2, "crate_gold"},
               {State::CLAIM, 99, EAllianceActivity::CrateClaimNotAllowed, 0, 0, ""},
               {State::CLAIM, 100, EAllianceActivity::CrateClaimable, 1, 2, "crate_wood"},
               {State::ENDED, 100, EAllianceActivity::CrateUnavailable, 0, 0, ""}};
  for (const auto& expected : cases) {
    The<AllianceFacade>()->PlayerItemAlliance->GetEvent("alliance_crates")->TotalScore = expected.Score;
    Client::TPlayerAllianceCrateLiveOpsEvent record;
    record.LiveopsEventId = "alliance_crates";
    record.State = expected.EventState;
    card->SetData(std::make_shared<PlayerItemAllianceEvent>(record));
    card->OnShow();
    EXPECT_EQ(card->Activity(), expected.Activity) << expected.Score;
    EXPECT_EQ(card->Level, expected.Level) << expected.Score;
    EXPECT_EQ(card->NextLevel, expected.NextLevel) << expected.Score;
    EXPECT_EQ(card->RewardIcon.Value() ? card->RewardIcon->Id() : "", expected.Crate) << expected.Score;
  }
  card->SetData({});
  EXPECT_EQ(card->Activity(), EAllianceActivity::CrateUnavailable);
  card->SetData(5);
  EXPECT_EQ(card->Activity(), EAllianceActivity::Unknown);
  card->OnShow();
  card->OnEventButtonClicked();
  card->OnInfoButtonClicked();
  EXPECT_TRUE(CanSee("ALLIANCE_JOINED_ACTIVITIES"));
}

TEST_F(ActivitiesTest, ThePlayerIsToldIfTheAllianceHasEarnedNoCrate) {
  The<AllianceFacade>()->CreateAlliance({.Name = "Owls"}, {}, {});
  WaitForResponses();
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::AddCratePoints(call, 60); });
  Server.AdvanceTime(2 * _day);
  The<InventoryFacade>()->UpdatePlayerModels({});
  WaitForResponses();
  Rest();
  Tap("Go to alliance");
  Rest();
  EXPECT_TRUE(CanRead("No crate this time")) << Texts();
}

// Whatever the player taps, and however the server responds, there is always a way home.
TEST_F(ActivitiesTest, RandomTapsAndErrorsNeverBlockTheWayHome) {
  ForEachLife(1, 20, [this](uint32_t seed) {
    std::mt19937 random(seed);
    if (!The<AllianceFacade>()->IsPlayerInAlliance()) Enter();
    std::string story = "life " + std::to_string(seed);
    for (int32_t step = 0; step < 80; ++step) {
      const char* calls = random() % 2 ? "/alliance/" : "/allianceCheckIn/";
      if (random() % 10 == 0) Server.InjectFault(calls, random() % 2 ? Fault::Refused : Fault::Broken);
      if (random() % 30 == 0) Server.AdvanceTime(_day);
      if (IsHome()) The<AllianceFacade>()->OpenAllianceUI();  // without a home screen the game may be restarting
      story += TapAnything(random, {"Claim", "Claim and check in", "Check in", "Continue", "Collect", "Info",
                                    "OtherDay", "Chat", "Members", "Send", "Helpers", "Close", "OK", "Vera"});
      Wait(0.2f);
    }
    Server.ClearFaults();
    EXPECT_TRUE(GoHome()) << story << Texts();
  });
}

// Nothing in the game opens this panel yet, so the test fills and shows it.
TEST_F(ActivitiesTest, TheCratePanelShowsItsContentsAndTheHelpers) {
  Enter();
  Server.AlterResponses([](Client::TBase& record) {
    if (auto* table = dynamic_cast<Client::TGetRewardInfoResponse*>(&record)) {
      Client::TRewardItem promotion;
      promotion.GameItemId = "promotion_chief";
      promotion.Odds.emplace_back().Min = 3;
      for (int32_t i = 0; i < 2; ++i) table->Info->GuaranteedItems.push_back(promotion);
    }
  });
  auto* panel = Engine::Scenes::FindAll<AllianceEventActivityViewModel>(true).at(0);
  const auto show = [panel] {
    panel->SetData(The<AllianceFacade>()->GetPlayerAllianceEvents().at(0));
    panel->Owner().SetActive(true);
    panel->OnShow();
    Wait(1);
  };
  show();
  EXPECT_TRUE(panel->IsOnStarted && !panel->CanClaim && panel->Level == 1 && panel->NextLevel == 2);
  EXPECT_TRUE(App->FramesUntil([panel] { return !panel->PossibleRewards->empty(); }));
  EXPECT_EQ(std::ranges::count_if(panel->PossibleRewards.Value(),
                                  [](const auto& reward) { return !!reward->RewardInfoPromotion; }),
            1);
  ASSERT_GT(panel->Ranking->size(), 3u);
  EXPECT_GE(panel->Ranking->at(0).Score.Score, panel->Ranking->at(1).Score.Score);
  const std::string next = panel->CrateTitle;
  EXPECT_TRUE(CanRead("1") && CanRead(panel->Ranking->at(0).Score.Name)) << Texts();

  Server.AdvanceTime(2 * _day);
  The<InventoryFacade>()->UpdatePlayerModels({});
  Rest();
  EXPECT_TRUE(panel->IsOnClaim && panel->CanClaim && panel->Level == 0);
  EXPECT_NE(panel->CrateTitle, next);  // now the crate that the members have reached
}

}  // namespace
}  // namespace Quib
