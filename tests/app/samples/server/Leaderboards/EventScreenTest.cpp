// The rankings of events on their screen, during the event and afterwards.
#include <random>

#include "app/samples/server/Alliances.h"
#include "app/samples/server/Leaderboards.h"
#include "protocol/event_leaderboard_config.h"
#include "protocol/event_leaderboards.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/Leaderboards/Events/EventLeaderboardViewModel.h"
#include "source/Features/Leaderboards/Leagues/LeaderboardCompetitorsViewModel.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/PlayedModes.h"
#include "tests/support/RandomLives.h"

namespace Quib {
namespace {

using Samples::Fault;

struct EventScreenTest : PlayedModes {
  void SetUp() override { ASSERT_TRUE(Begin(Midnight + 20 * Hour)); }

  void Earn(int32_t points) {  // like points from battles
    Server.RunAsPlayer([points](Samples::ServerCall& call) { Samples::AddEventPoints(call, points); });
    The<EventLeaderboardFacade>()->ForceUpdateLeaderboards();
  }
  void Open(const std::string& event = "race_1") {
    std::shared_ptr<EventLeaderboardInfo> info;
    ASSERT_TRUE(App->FramesUntil([&] {
      info = The<EventLeaderboardFacade>()->GetEventLeaderboardInfo(event);
      return info != nullptr;
    }));
    Morvent::UIManager::Instance().ChangeState("LEADERBOARDS", info);
    ASSERT_TRUE(UntilFull()) << Texts();
  }
  static bool IsStill() {  // no loading animation is visible
    const auto lists = Engine::Scenes::FindAll<LeaderboardCompetitorsViewModel>();
    return !lists.empty() && std::ranges::none_of(lists, [](const auto* list) { return list->IsLoading.Value(); });
  }
  bool UntilFull() {
    const bool isFull = App->FramesUntil(
        [] { return Page() && Page()->ShowEventLeaderboard && !Page()->IsLoadingEventLeaderboardAssets && IsStill(); });
    Wait(1);
    return isFull;
  }
  static EventLeaderboardViewModel* Page() {  // the page behind the popup, which has the same class
    for (auto* page : Engine::Scenes::FindAll<EventLeaderboardViewModel>()) {
      if (page->IsShown() && page->TierRewards->empty()) return page;
    }
    return nullptr;
  }
};

TEST_F(EventScreenTest, ThePlayerCanBrowseTheTiers) {
  Earn(120);
  Open();
  EXPECT_TRUE(CanRead("The great race") && CanRead("Tier 2") && CanRead("Robin") && CanRead("Rank 11+")) << Texts();
  EXPECT_TRUE(CanRead("120/200") && CanRead("Next milestone: 2") && CanRead("Ends in 2d 23h")) << Texts();
  Tap("Up");
  ASSERT_TRUE(UntilFull());
  EXPECT_TRUE(CanRead("Tier 1") && CanRead("Runner 60") && CanRead("Rank 1") && !CanRead("Robin")) << Texts();
  Tap("My rank");
  ASSERT_TRUE(UntilFull());
  EXPECT_TRUE(CanRead("Tier 2") && CanRead("Robin")) << Texts();
  Tap("How to earn points");
  Wait(2);
  EXPECT_TRUE(CanRead("Every star you win") && CanRead("Rank 11+")) << Texts();
  Tap("MilestonesTab");
  Wait(2);
  EXPECT_TRUE(CanRead("120") && CanRead("500") && CanRead("A pile of gems")) << Texts();
  PressBackKey();
  Wait(1);
  Tap("Raids");
  Wait(2);
  EXPECT_TRUE(CanRead("Bronze league") && !CanRead("Tier 2")) << Texts();
  PressBackKey();  // back to the previous tab
  ASSERT_TRUE(UntilFull());
  PressBackKey();
  EXPECT_TRUE(App->FramesUntil([] { return IsHome(); }));
}

// The reward can be claimed after the event, whatever happens to the first attempt.
TEST_F(EventScreenTest, ARefusedClaimWorksTheNextTime) {
  Earn(120);
  Sleep(3 * Day + Hour);
  Open();
  EXPECT_TRUE(CanRead("Your reward is here!")) << Texts();
  const int32_t gold = Has("gold");
  Server.InjectFault("/leaderboards/event/claimLeaderboardReward", Fault::Refused);
  Tap("Claim");
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("OK"); }));  // the refusal restarts the game
  Tap("OK");
  ASSERT_TRUE(GoHome());
  Open();
  EXPECT_EQ(Has("gold"), gold);
  Tap("Claim");
  Wait(1.5f);
  EXPECT_TRUE(CanRead("The top three") && CanRead("Runner 60") && CanRead("Robin")) << Texts();
  ASSERT_TRUE(App->FramesUntil([] { return !Shows("RANKING_LEADERBOARDS"); }));
  Wait(3);
  EXPECT_EQ(Has("gold"), gold + 300);
  EXPECT_TRUE(CanRead("300")) << Texts();
  ASSERT_TRUE(GoHome());
  Open();
  EXPECT_TRUE(CanRead("You've claimed your reward.") && !CanTap("Claim")) << Texts();
}

TEST_F(EventScreenTest, TheEventCanEndWhileItsScreenIsOpen) {
  Earn(120);
  Sleep(3 * Day - 30 * Second);
  Open();
  EXPECT_TRUE(Page()->EventLeaderboardTimer->ends_with("s") && !CanTap("Claim")) << Texts();
  Play(45);
  EXPECT_TRUE(CanTap("Claim") && CanRead("Claim within 23h 59m")) << Texts();
  Sleep(Day);  // the time for claiming expires
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("Bronze league") && !CanRead("The great race"); })) << Texts();
  PressBackKey();
  EXPECT_TRUE(App->FramesUntil([] { return IsHome(); })) << Texts();
}

// Operators change its dates, before or after its end.
TEST_F(EventScreenTest, TheEventsDatesCanChangeWhileItsScreenIsOpen) {
  using Race = Client::TLeaderboardEventInfo;
  struct {
    const char* What;
    bool IsOver, CanClaim;
    void (*Move)(Race&);
    const char* Time;
  } cases[] = {
      {"longer", false, false, [](Race& race) { race.ClaimDate = race.EndDate - Hour; }, "Ends in 23h 58m"},
      {"on again", true, false, [](Race& race) { race.ClaimDate = race.EndDate - Hour; }, "Ends in 21h 58m"},
      {"over", false, true, [](Race& race) { race.ClaimDate = race.ClaimDate - Day; }, "Claim within 1d"},
      {"over long ago", false, false, [](Race& race) { race.ClaimDate = race.EndDate = race.StartDate; }, ""},
      {"rewards wait longer", true, true, [](Race& race) { race.EndDate = race.EndDate + Day; }, "Claim within 1d 22h"},
      {"rewards are gone", true, false, [](Race& race) { race.EndDate = race.ClaimDate; }, ""},
      {"put off", false, false, [](Race& race) { race.StartDate = race.ClaimDate - Hour / 2; }, ""},
  };
  Earn(120);
  for (const auto& [what, isOver, canClaim, move, time] : cases) {
    SCOPED_TRACE(what);
    Server.AlterResponses([](Client::TBase&) {});
    ASSERT_TRUE(Begin(Midnight + 20 * Hour));
    Sleep(isOver ? 3 * Day + Hour : 3 * Day - Hour);
    Open();
    ASSERT_EQ(CanTap("Claim"), isOver) << Texts();
    Server.AlterResponses([move](Client::TBase& record) {
      auto* response = dynamic_cast<Client::TGetLeaderboardsResponse*>(&record);
      if (response) move(response->LeaderboardEvents.at(0));
    });
    Play(95);  // the list is requested every 90 seconds
    EXPECT_EQ(CanTap("Claim"), canClaim) << Texts();
    EXPECT_EQ(Page()->EnableEventLeaderboardTimer ? Page()->EventLeaderboardTimer.Value() : "", time) << Texts();
  }
}

TEST_F(EventScreenTest, TheEventCanRestartWhileItsScreenIsOpen) {
  Earn(120);
  Open();
  Server.Player().Of<Samples::EventPoints>()->ByEvent.clear();
  Server.AlterResponses([](Client::TBase& record) {
    auto* response = dynamic_cast<Client::TGetLeaderboardsResponse*>(&record);
    if (response) response->LeaderboardEvents.at(0).StartDate = response->LeaderboardEvents.at(0).StartDate + Hour / 2;
  });
  EXPECT_TRUE(CanRead("120/200")) << Texts();
  Play(95);
  EXPECT_TRUE(CanRead("0/50") && !CanRead("Robin")) << Texts();
}

TEST_F(EventScreenTest, AnEmptyRankingInvitesThePlayerOnlyDuringTheEvent) {
  Server.AlterResponses([](Client::TBase& record) {
    if (auto* response = dynamic_cast<Client::TGetLeaderboardViewResponse*>(&record)) response->LeaderboardView = {};
  });
  Open();
  EXPECT_TRUE(CanRead("Nobody's here yet. Be the first!")) << Texts();
  Sleep(3 * Day + Hour);
  ASSERT_TRUE(WaitInRealTime([] { return CanRead("It's over"); })) << Texts();
  ASSERT_TRUE(UntilFull());
  EXPECT_FALSE(CanRead("Nobody's here yet. Be the first!")) << Texts();
}

struct AllianceEventTest : EventScreenTest {
  void SetUp() override {
    EventScreenTest::SetUp();
    Server.RunAsPlayer([](Samples::ServerCall& call) {
      Samples::JoinInvited(call, call.World.Of<Samples::Alliances>().ById.begin()->first);
    });
    ASSERT_TRUE(Begin(Midnight + 21 * Hour));
  }
};

TEST_F(AllianceEventTest, TheScreenListsAlliancesAndTheirMembers) {
  Earn(70);
  Open("cup_1");
  EXPECT_TRUE(CanRead("Alliance cup")) << Texts();
  Tap("How to earn points");
  Wait(2);
  EXPECT_TRUE(CanRead("Rank 11+") && !CanRead("Robin")) << Texts();
  Tap("Top");
  Wait(2);
  EXPECT_TRUE(CanRead("North Wind") && CanRead("1,160")) << Texts();  // in a row with three prizes
  Tap("MembersTab");
  Wait(2);
  EXPECT_TRUE(CanRead("Robin") && CanRead("70")) << Texts();
  Tap("Robin");
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("Trophies"); })) << Texts();
  Wait(1);
  Tap("Close");
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("Robin") && CanRead("70") && CanRead("Rosalind"); })) << Texts();
}

TEST_F(AllianceEventTest, ABossEventShowsThePlayersContribution) {
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::AddEventPoints(call, 650, "zaph_crew"); });
  The<EventLeaderboardFacade>()->ForceUpdateLeaderboards();
  const auto hunt = [] { return The<EventLeaderboardFacade>()->GetEventLeaderboardInfo("crew_race"); };
  ASSERT_TRUE(App->FramesUntil([&] { return hunt() != nullptr; }));
  Morvent::UIManager::Instance().ChangeState("LEADERBOARDS_INFO_EVENTS", hunt());
  Wait(3);
  EXPECT_TRUE(CanRead("My alliance") && CanRead("Tier 1") && CanRead("650") && CanRead("Achievements")) << Texts();
  PressBackKey();
  EXPECT_TRUE(App->FramesUntil([] { return IsHome(); }));
}

// Even with an unreliable connection the page must show either a league or an event, and no endless loading animation.
TEST_F(EventScreenTest, AfterRandomTapsThePageShowsASingleRanking) {
  static const std::vector<std::string> targets{"Up",    "Down",          "My rank",    "Top",   "How to earn points",
                                                "Raids", "MilestonesTab", "Milestones", "Arena", "The great race",
                                                "Close", "DetailsTab",    "Top league", "Claim", "Continue",
                                                "OK",    "Runner 60",     "Home"};
  static constexpr Fault faults[] = {Fault::Fails, Fault::Broken, Fault::Garbled};
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  ForEachLife(1, 50, [&](uint32_t seed) {
    std::mt19937 random(seed);
    const auto any = [&random](size_t count) { return random() % count; };
    ASSERT_TRUE(GoHome());
    Earn(120);
    if (any(2)) Sleep(3 * Day + Hour);
    for (int32_t tap = 0; tap < 300 && !HasFailure(); ++tap) {
      SCOPED_TRACE(tap);
      if (!Shows("LEADERBOARDS")) {
        ASSERT_TRUE(GoHome());
        Morvent::UIManager::Instance().ChangeState("LEADERBOARDS",
                                                   The<EventLeaderboardFacade>()->GetEventLeaderboardInfo("race_1"));
      }
      if (any(20) == 0) Server.InjectFault("/leaderboards/event/getLeaderboardView", faults[any(3)]);
      const std::string& target = targets[any(targets.size())];
      if (CanTap(target)) Tap(target);
      if (any(15) == 0) PressBackKey();
      App->Frames(int32_t(any(40)));
      if (any(10) != 0 || !Shows("LEADERBOARDS")) continue;
      ASSERT_TRUE(WaitInRealTime([] { return !Shows("LEADERBOARDS") || IsStill(); })) << Texts();
      EXPECT_FALSE(CanRead("BATTLE") && CanRead("How to earn points")) << Texts();
    }
    Server.ClearFaults();
  });
}

}  // namespace
}  // namespace Quib
