// Battles of tournaments, from the selection of a rival to the ranking.
#include "app/samples/server/Arena.h"
#include "source/Features/Arena/ArenaBattleModeFacade.h"
#include "source/Features/Arena/ArenaTournamentContexts.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Arena/ArenaTournamentService.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Dialogs/FailedStarts.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/KilledFighter.h"

namespace Quib {
namespace {

[[maybe_unused]] const auto* _game = testing::AddGlobalTestEnvironment(new KilledGame(&KilledFighter::Play));

constexpr const char* _startCall = "/arena/v2/startBattle";

struct ArenaBattleTest : PlayedModes {
  static Engine::Ref<ArenaTournamentFacade> Arena() { return Locator().Resolve<ArenaTournamentFacade>(); }
  static const ArenaTournamentBattleDetail& First() {
    return Harbour()->BattleInfo->DetailsDictionary[AccountSystem::Instance().Owner()].at(0);
  }
  static std::shared_ptr<ArenaTournamentInfo> Harbour() { return Arena()->GetTournamentById("arena_harbour"); }
  void SkipToLastSeconds() {  // five seconds before the time for battles ends
    Server.AdvanceTime(Harbour()->GetNextStateTime() - Server.Time() - 5000);
    Locator().Resolve<InventoryFacade>()->UpdatePlayerModels({});  // the game learns the time from the response
    WaitForResponses();
  }
  // Returns the scores of the player's battles, in the order in which they were fought.
  static std::string Scores() {
    std::vector<TournamentMatchmakingItemContext> rivals;
    std::vector<std::string> ignored;
    Arena()->SetCompetitorsNonAlloc(Harbour(), rivals, ignored);
    std::string scores;
    for (const auto& rival : rivals) {
      if (rival.IsBattleFinished) scores += std::to_string(rival.BattleScore) + " ";
    }
    return scores;
  }
};

TEST_F(ArenaBattleTest, AWonBattleCountsInTheStandings) {
  EXPECT_EQ(Scores(), "");
  ASSERT_TRUE(Fight("arena"));
  EXPECT_TRUE(End()->IsVictory);
  EXPECT_TRUE(Shows("END_MATCH_ARENA"));
  const int64_t score = First().Score;
  EXPECT_GT(score, 100);  // includes points for the knock-out and the remaining health
  EXPECT_EQ(Scores(), std::to_string(score) + " ");
  EXPECT_TRUE(App->FramesUntil([score] { return Harbour()->PlayerScore() == score; }));
  EXPECT_EQ(Harbour()->GetPlayerRankNumber(), 1);
  Locator().Resolve<ArenaBattleModeFacade>()->ReturnToLobby();
  EXPECT_TRUE(App->FramesUntil([] { return Shows("ARENA_TOURNAMENT_LOBBY") && !Shows("LOADING_01"); }));

  UnseenBattle::Decide = [](const auto&) { return std::nullopt; };
  ASSERT_TRUE(Fight("arena"));
  EXPECT_TRUE(End()->IsSurrender);
  EXPECT_EQ(Scores(), std::to_string(score) + " 0 ");
  EXPECT_TRUE(Leave());
}

TEST_F(ArenaBattleTest, TheTeamSelectionReportsTheEndEvenAfterARefusedStart) {
  const FailedStarts::RestartsUseless known;  // otherwise the failure would restart the game
  Server.InjectFault(_startCall, Samples::Fault::Refused);
  ModePlayer::Begin("arena");
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("ERROR"); }, 3000)) << Texts();
  ModePlayer::GiveUp();
  Wait(1);
  Tap("OK");
  SkipToLastSeconds();
  Play(6);
  EXPECT_TRUE(CanRead("Time is up")) << Texts();
}

TEST_F(ArenaBattleTest, ABattleRequestedInTimeIsFoughtDespiteALateResponse) {
  SkipToLastSeconds();
  Server.DelayResponses(_startCall, 1'000'000);
  ModePlayer::Begin("arena");
  ASSERT_TRUE(App->FramesUntil([this] { return Server.Count(_startCall) > 0; }));
  Play(6, true);
  EXPECT_FALSE(CanRead("Time is up"));
  Server.ClearFaults();
  EXPECT_TRUE(UntilEnd());
}

TEST_F(ArenaBattleTest, ABattleThatTakesTooLongIsLost) {
  UnseenBattle::Begins.Add([](auto&) { End()->Stage()->OnBattleFinished = {}; });  // so that the battle never ends
  ModePlayer::Begin("arena");
  ASSERT_TRUE(App->FramesUntil([] { return End()->WaitingFinishedRequest; }));
  UnseenBattle::Begins.Clear();
  Server.AdvanceTime(Harbour()->BattleDuration + 1);
  const auto battles = Locator().Resolve<ArenaBattleModeFacade>();
  battles->StoreScoreLocally();
  EXPECT_EQ(Scores(), "0 ");  // known before the server has responded
  battles->TimeoutRequest();
  battles->ReturnToLobby();
  EXPECT_TRUE(App->FramesUntil([] { return Shows("ARENA_TOURNAMENT_LOBBY") && !Shows("LOADING_01"); }));
  EXPECT_TRUE(App->FramesUntil([] { return First().HasValidScore; }));
  EXPECT_EQ(Scores(), "0 ");
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("ARENA_TOURNAMENT_LOBBY"); }));
  Morvent::UIManager::Instance().ChangeState("ARENA_TOURNAMENT_LOG", Harbour());
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("ARENA_TOURNAMENT_LOG") && CanTap("Ann"); })) << Texts();
  Wait();
  Tap("Ann");
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("Time is up"); }));
  Tap("Close");
  ASSERT_TRUE(Fight("arena"));
  EXPECT_EQ(std::ranges::count(Scores(), ' '), 2);
}

TEST_F(ArenaBattleTest, NoRequestEndsARunningBattle) {
  const Engine::Ref<ArenaTournamentService> service = ServiceLookup();
  WaitForResponses();
  UnseenBattle::Begins.Add([&](auto&) {
    Server.AdvanceTime(Harbour()->BattleDuration + 1);
    service->RequestPollStatus({"arena_harbour"});
    service->RequestLeaderboards({"arena_harbour"});
    service->RequestPollStatus({"arena_harbour", "arena_island"});
  });
  ASSERT_TRUE(Fight("arena"));
  EXPECT_GT(First().Score, 100);
  WaitForResponses();
  const auto paths = Server.RequestedPaths();
  const auto start = std::ranges::find(paths, "/arena/v2/startBattle"),
             end = std::ranges::find(paths, "/battle/finish");
  EXPECT_EQ(std::count(start, end, "/arena/getStates"), 1);  // one request for both tournaments
  EXPECT_EQ(std::count(start, end, "/arena/getLeaderboard"), 0);
  EXPECT_EQ(std::count(end, paths.end(), "/arena/getLeaderboard"), 1);
}

TEST_F(ArenaBattleTest, NoRequestEndsABattleThatIsStarting) {
  WaitForResponses();
  Server.DelayResponses(_startCall, 1'000'000);
  ModePlayer::Begin("arena");
  ASSERT_TRUE(App->FramesUntil([this] { return Server.Count(_startCall) > 0; }));
  Arena()->PollTournaments();
  Engine::Ref<ArenaTournamentService>(ServiceLookup())
      ->RequestPollStatus({"arena_harbour"});  // like a realtime message
  Server.AdvanceTime(Harbour()->BattleDuration + 1);
  Server.ClearFaults();
  ASSERT_TRUE(UntilEnd());
  EXPECT_GT(First().Score, 100);
}

TEST_F(ArenaBattleTest, ATournamentEndedDuringABattleDisappearsSoonAfterIt) {
  UnseenBattle::Begins.Add([this](auto&) { Server.AdvanceTime(40 * Day); });
  ASSERT_TRUE(Fight("arena"));
  Play(10);  // the next poll is due while the end screen is open
  ASSERT_TRUE(Leave());
  EXPECT_FALSE(Shows("ERROR"));
  Engine::Ref<InventoryService>(ServiceLookup())->UpdatePlayerModels({});  // the game learns the time from any response
  Play(35);
  EXPECT_TRUE(App->FramesUntil([] { return !Harbour(); }));
}

TEST_F(ArenaBattleTest, AnAbandonedBattleEndsOnceThePlayerIsHome) {
  UnseenBattle::Begins.Add([](auto&) { End()->Stage()->OnBattleFinished = {}; });
  ModePlayer::Begin("arena");
  ASSERT_TRUE(App->FramesUntil([] { return End()->WaitingFinishedRequest; }));
  UnseenBattle::Begins.Clear();
  ASSERT_TRUE(Leave());
  Server.AdvanceTime(Harbour()->BattleDuration + 1);
  Arena()->PollTournaments();
  Arena()->RequestLeaderboard("arena_harbour");
  EXPECT_TRUE(App->FramesUntil([] { return First().HasValidScore; }));
}

TEST_F(ArenaBattleTest, AfterAKilledGameTheBattleIsResumedOrLost) {
  App.reset();
  int32_t battles = 0;
  for (const auto& [button, isArenaKnown] : {std::pair("Yes", true), {"Yes", false}, {"No", true}}) {
    SCOPED_TRACE(button + std::to_string(isArenaKnown));
    KilledFighter::FightAndKill(*this, "arena", "/arena/v2/startBattle");
    if (!isArenaKnown) Server.InjectFault("/arena/evaluate", Samples::Fault::Fails, 20);
    Start();
    ASSERT_TRUE(App->FramesUntil([&] { return CanRead(button); }, 3000));
    if (!isArenaKnown) ASSERT_TRUE(App->FramesUntil([] { return !Arena()->IsRequestingTournaments; }, 3000));
    Server.ClearFaults();
    if (CanRead("OK")) Tap("OK");  // the error message covers the question
    ASSERT_TRUE(App->FramesUntil([&] { return CanRead(button); }));
    Tap(button);
    if (button == std::string("Yes")) {
      ASSERT_TRUE(UntilEnd());
      EXPECT_TRUE(End()->IsVictory);
      Leave();
    }
    ASSERT_TRUE(GoHome());  // the game reports failed requests at home
    if (button == std::string("No")) {
      EXPECT_TRUE(App->FramesUntil([] { return Harbour() && Scores().ends_with(" 0 "); }));
    }
    EXPECT_TRUE(App->FramesUntil([] { return Harbour() && !Scores().empty(); }));
    EXPECT_EQ(std::ranges::count(Scores(), ' '), ++battles);
    App.reset();
  }
}

}  // namespace
}  // namespace Quib
