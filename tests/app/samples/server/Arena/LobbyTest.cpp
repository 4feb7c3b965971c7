// The arena by taps: its cards, joining a tournament, and the page of the player's pool.
#include "app/samples/server/EventEnds.h"
#include "source/Features/Arena/ArenaBattleModeFacade.h"
#include "source/Features/Arena/ArenaTournamentService.h"
#include "source/Features/Arena/Lobby/ArenaTournamentItemViewModel.h"
#include "source/Features/Arena/Lobby/ArenaTournamentLobbyCompetitorViewModel.h"
#include "source/Features/Arena/Lobby/ArenaTournamentLobbyViewModel.h"
#include "source/Features/Arena/SubscriptionRequirements.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/GlobalTimeService.h"
#include "tests/support/RandomTaps.h"
#include "tests/support/TournamentPlayer.h"

namespace Quib {
namespace {

using Phase = ETournamentState;
using Samples::Fault;

struct LobbyTest : TournamentPlayer {
  void Open(const std::string& state, const Engine::Any& context = {}) {
    Morvent::UIManager::Instance().ChangeState(state, context);
    ASSERT_TRUE(App->FramesUntil([&] { return CanSee(state); })) << state;
    WaitForResponses();
    Wait(1);
  }
  void Join() {
    Open("ARENA_TOURNAMENT_HUB");
    Tap("Join");
    ASSERT_TRUE(App->FramesUntil([] { return CanSee("SET_DEFENDERS"); }));
    static constexpr const char* team[] = {"chief", "judge", "mend", "wall"};
    for (int32_t slot = 0; slot < 4; ++slot) {
      Locator().Resolve<TeamSelectionFacade>()->SelectCharacter(
          slot, Locator().Resolve<CharacterFacade>()->GetCharacterByGameItemId(team[slot]));
    }
    Wait();
    Tap("DEFEND");
    ASSERT_TRUE(App->FramesUntil([] { return CanSee("ARENA_TOURNAMENT_LOBBY") && CanRead("Your defence"); }));
  }
  void Report() const { Arena()->OnTournamentUpdated().Raise(Island(), ETournamentUpdateType::State); }
  static ArenaTournamentLobbyViewModel& Lobby() {
    return *Engine::Scenes::FindAll<ArenaTournamentLobbyViewModel>().at(0);
  }
};

TEST_F(LobbyTest, ATournamentCanBePlayedFromItsCardToTheClaim) {
  ASSERT_NO_FATAL_FAILURE(Join());
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("Looking for rivals: 1 of 4 found"); }));
  EXPECT_FALSE(CanTap("BATTLE"));
  EXPECT_EQ(Lobby().TaggedCharacterIds().size(), 4u);
  Pass(Minute);
  ASSERT_TRUE(WaitInRealTime([] { return CanTap("BATTLE") && CanRead("Cleo"); }));
  EXPECT_EQ(Lobby().TaggedCharacterIds().size(), 4u);
  EXPECT_TRUE(CanRead("0/40"));

  ModePlayer::Stage = "arena_island";
  ModePlayer::Team = {"ogre", "storm", "ember", "drum"};
  ASSERT_TRUE(Fight("arena"));
  Locator().Resolve<ArenaBattleModeFacade>()->ReturnToLobby();
  for (int32_t milestone = 1; milestone <= 2; ++milestone) {
    ASSERT_TRUE(App->FramesUntil([] { return CanSee("REWARD_SYSTEM_POPUP") && CanTap("Continue"); })) << milestone;
    Tap("Continue");
    Wait();
  }
  EXPECT_TRUE(App->FramesUntil([] { return CanSee("ARENA_TOURNAMENT_LOBBY") && CanRead("80/300"); }));
  EXPECT_TRUE(CanRead("Rank 1 wins") && CanRead("1 of 3 battles fought"));

  Pass(2 * Hour);  // by then a rival has attacked the player
  EXPECT_TRUE(WaitInRealTime([] { return Lobby().ActivateBattleLogNotification.Value(); }));
  Pass(2 * Hour);
  ASSERT_TRUE(WaitInRealTime([] { return CanTap("CLAIM"); }));
  Tap("CLAIM");
  ASSERT_TRUE(App->FramesUntil([] { return Shows("REWARD_SYSTEM_POPUP") && CanTap("Continue"); }, 3000)) << Texts();
  Wait(1);
  Tap("Continue");
  EXPECT_TRUE(App->FramesUntil([] { return CanSee("ARENA_TOURNAMENT_HUB"); }));  // after the last reward
}

TEST_F(LobbyTest, EachCardShowsTheNextStep) {
  Open("ARENA_TOURNAMENT_HUB");
  const auto pool = [](EDuelState state) {
    Island()->BattleInfo = std::make_shared<ArenaTournamentBattleInfo>();
    Island()->BattleInfo->DuelState = state;
    Island()->BattleInfo->PlayersParticipating = 3;
    Island()->BattleInfo->SprintStartTimestamp = Island()->StartDate;
  };
  const auto now = [](ELiveOpsEventState state) { Island()->EventState = state; };
  struct Moment {
    Phase Phase;
    std::function<void()> Begin;
    std::string Button, Text;
    bool ShowsTime;
  };
  const Moment moments[] = {
      {Phase::StartElegible, [] {}, "Join", "1st place wins", true},
      {Phase::StartNotElegible,
       [] { Island()->Requirements = {std::make_shared<PlayerLevelSubscriptionRequirement>(90, "arena_needs_level")}; },
       "Requirements", "1st place wins", true},
      {Phase::Preview, [&] { now(ELiveOpsEventState::Preview); }, "", "Starts in", true},
      {Phase::ClaimNotElegible, [&] { now(ELiveOpsEventState::Claim); }, "", "You didn't take part.", true},
      {Phase::WaitingForBattleReady, [&] { now(ELiveOpsEventState::Started), pool(EDuelState::Waiting); },
       "See ranking", "Looking for rivals: 3 of 4 found", false},
      {Phase::BattlesReady, [&] { pool(EDuelState::BattlesReady); }, "See ranking", "Your rivals are waiting!", true},
      {Phase::BattlesDone, [] { Island()->AllowedBattles = 0; }, "See ranking", "Battles end in", true},
      {Phase::Claimable, [&] { pool(EDuelState::Claimable); }, "Claim", "It's over! Your rewards are here.", false},
      {Phase::Claimed, [] { Island()->IsClaimed = true; }, "See ranking", "You've claimed your rewards.", false},
  };
  const auto cards = Engine::Scenes::FindAll<ArenaTournamentItemViewModel>();
  const auto card =
      std::ranges::find(cards, "The island", [](const auto* candidate) { return candidate->Title.Value(); });
  ASSERT_NE(card, cards.end());
  for (const Moment& moment : moments) {
    SCOPED_TRACE(Engine::EnumName(moment.Phase));
    moment.Begin();
    Report();
    Wait(1);
    EXPECT_EQ((*card)->CardState, moment.Phase);
    EXPECT_EQ((*card)->ShowTimer, moment.ShowsTime);
    EXPECT_TRUE(CanRead(moment.Text));
    if (!moment.Button.empty()) EXPECT_TRUE(CanTap(moment.Button));
  }
  Island()->EventEndDate += 100 * Day;  // too far in the future to be shown in days
  Island()->BattleInfo = nullptr;
  Report();
  EXPECT_FALSE((*card)->ShowTimer);
}

TEST_F(LobbyTest, WithoutThePriceThePlayerSeesWhereToFindIt) {
  Open("ARENA_TOURNAMENT_HUB");
  const auto price = [this](const std::string& item, int32_t quantity) {
    Island()->Costs = {{1, {item, quantity}}};
    Report();
    Wait(1);
  };
  price("gold", 2'000'000'000);
  EXPECT_TRUE(CanRead("5,000/2000000000"));
  Tap("Join");
  EXPECT_TRUE(App->FramesUntil([] { return Shows("FIND_RESOURCES"); }));
  Open("ARENA_TOURNAMENT_HUB");
  price("energy_arena", 2000);
  Tap("Join");
  ASSERT_TRUE(App->FramesUntil([] { return Shows("BUY_ENERGY_POPUP"); })) << Texts();
  Wait();
  EXPECT_FALSE(CanRead("Not enough energy")) << Texts();
  Morvent::UIManager::Instance().DisableLayer(1);
  Wait();
  Island()->RemainingFreeSubscriptions = 1;
  Report();
  Wait(1);
  EXPECT_TRUE(CanRead("Free"));
  Tap("Join");
  EXPECT_TRUE(App->FramesUntil([] { return CanSee("SET_DEFENDERS"); }));
}

TEST_F(LobbyTest, TheLeagueShowsTheProgressToTheNextOne) {
  Open("ARENA_TOURNAMENT_HUB");
  EXPECT_TRUE(CanRead("0/10,000") && CanRead("to the wooden league"));
  Tap("PAPER LEAGUE");
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("LEADERBOARDS"); }));
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Give(call, "masks", 12'000); });
  Start();
  ASSERT_TRUE(GoHome());
  Open("ARENA_TOURNAMENT_HUB");
  EXPECT_TRUE(CanRead("WOODEN LEAGUE") && CanRead("12,000/12,000")) << Texts();
  EXPECT_FALSE(CanRead("to the wooden league"));  // there is no higher league
}

TEST_F(LobbyTest, TheSeasonCanEndWhileTheLobbyIsOpen) {
  ASSERT_TRUE(Begin(Server.Time()));  // from now on time advances
  const auto leagues = The<LeaderboardFacade>();
  const int64_t end = leagues->GetSeasonEnd(leagues->GetLeaderboardId(PlayerFeatureType::ArenaTournaments));
  Sleep(end - Server.Time() - 10 * Second);
  ASSERT_TRUE(GoHome());
  Open("ARENA_TOURNAMENT_HUB");
  Play(15);
  for (int32_t tap = 0; tap < 2; ++tap) {  // the player claims the reward, and starts the new season
    ASSERT_TRUE(App->FramesUntil([] { return CanTap("Continue"); })) << Texts();
    Wait(1);
    Tap("Continue");
  }
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("Season ends in 27d 23h"); })) << Texts();
}

TEST_F(LobbyTest, TheBarCountsToTheNextMilestone) {
  ASSERT_NO_FATAL_FAILURE(Join());
  Pass(Minute);
  ASSERT_TRUE(WaitInRealTime([] { return CanTap("BATTLE") && CanRead("Cleo"); }));
  Island()->Milestones = {{.Identifier = "a", .MinScore = 100},
                          {.Identifier = "b", .MinScore = 300},
                          {.Identifier = "c", .MinScore = 1600}};
  const auto player = std::ranges::find_if(Island()->Leaderboard->Competitors(),
                                           [](const auto& player) { return player->IsCurrentPlayer(); });
  struct Case {
    int64_t Score;
    std::set<std::string> Achieved;
    std::string Title, Text;
    float Bar;
  };
  for (const Case& expected : {Case{0, {}, "Milestone 1", "0/100", 0},
                               {350, {}, "Milestone 3", "350/1,600", 50.f / 1300},
                               {50, {"a"}, "Milestone 2", "50/300", 0},  // the server decides, not the score
                               {1700, {}, "Milestone 3", "1,600/1,600", 1}}) {
    (*player)->Score = expected.Score;
    Island()->AchievedMilestones = {expected.Achieved.begin(), expected.Achieved.end()};
    Report();
    EXPECT_EQ(Lobby().MilestonesTitle, expected.Title) << expected.Score;
    EXPECT_EQ(Lobby().MilestoneScore, expected.Text);
    EXPECT_FLOAT_EQ(Lobby().MilestoneBarPercent, expected.Bar);
  }
}

// A tournament may end while its page is open.
TEST_F(LobbyTest, AFinishedTournamentLeadsBackToTheHub) {
  const auto storm = Arena()->GetTournamentById("arena_storm");  // this tournament hasn't started
  Morvent::UIManager::Instance().ChangeState("ARENA_TOURNAMENT_LOBBY", storm);
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("The tournament has moved on"); }));
  Tap("OK");
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("ARENA_TOURNAMENT_HUB"); }));

  ASSERT_NO_FATAL_FAILURE(Join());
  Pass(Minute);
  ASSERT_TRUE(WaitInRealTime([] { return CanTap("BATTLE"); }));
  Pass(4 * Hour);
  ASSERT_TRUE(WaitInRealTime([] { return CanTap("CLAIM"); }));
  Server.AdvanceTime(Hour);
  // Realtime messages of the tournament arrive in the same frame as the new time.
  Service<GlobalTimeService>()->OnGlobalTimeUpdated.Add([this](int64_t) { Report(); });
  Locator().Resolve<InventoryFacade>()->UpdatePlayerModels({});
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("Time is up"); }, 3000)) << Texts();
  Tap("OK");
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("ARENA_TOURNAMENT_HUB") && CanTap("Join"); }));

  // Another tournament ends while its page loads.
  const auto harbour = Arena()->GetTournamentById("arena_harbour");
  harbour->Leaderboard = nullptr;
  Server.DelayResponses("/arena/getLeaderboard", 1'000'000);
  Morvent::UIManager::Instance().ChangeState("ARENA_TOURNAMENT_LOBBY", harbour);
  ASSERT_TRUE(App->FramesUntil([] { return Lobby().IsLoadingDynamicContent.Value(); }));
  harbour->EventState = ELiveOpsEventState::End;
  Arena()->OnTournamentUpdated().Raise(harbour, ETournamentUpdateType::State);
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("The tournament has moved on"); })) << Texts();
  Server.ClearFaults();
  Tap("OK");
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("ARENA_TOURNAMENT_HUB") && CanTap("Join"); }));

  Tap("Join");
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("SET_DEFENDERS"); }));
  Server.AdvanceTime(7 * Day);  // participants can claim for one more day
  Locator().Resolve<InventoryFacade>()->UpdatePlayerModels({});
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("The tournament has moved on"); }, 3000)) << Texts();
  Tap("OK");
  EXPECT_TRUE(App->FramesUntil([] { return CanSee("ARENA_TOURNAMENT_HUB"); }));
  EXPECT_FALSE(CanTap("Join"));
}

TEST_F(LobbyTest, AnExtendedTournamentCanBeJoined) {
  const auto goOn = [this] {
    Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::MoveEndsOfEvents(call, 7 * Day); });
    Server.AdvanceTime(7 * Day);
    Open("ARENA_TOURNAMENT_HUB");
    Tap("Join");
    ASSERT_TRUE(App->FramesUntil([] { return CanSee("SET_DEFENDERS"); }));
    Wait(3);
  };
  goOn();
  EXPECT_FALSE(CanRead("The tournament has moved on"));
  Locator().Resolve<BackButtonFacade>()->GoHome();
  Server.DelayResponses("/arena/evaluate", 60'000);  // the player taps before the game knows the new end
  goOn();
  ASSERT_TRUE(CanRead("The tournament has moved on")) << Texts();
  Server.DelayResponses("/", 0);
  Tap("OK");
  ASSERT_TRUE(WaitInRealTime([] { return CanSee("ARENA_TOURNAMENT_HUB") && CanTap("Join"); })) << Texts();
  ASSERT_NO_FATAL_FAILURE(Join());
}

TEST_F(LobbyTest, ARankingThatFailedToLoadAppearsLater) {
  const auto harbour = Arena()->GetTournamentById("arena_harbour");
  harbour->Leaderboard = nullptr;  // may have been loaded at the start
  Server.InjectFault("/arena/getLeaderboard", Fault::Fails, 20);
  Open("ARENA_TOURNAMENT_LOBBY", harbour);
  EXPECT_TRUE(Lobby().IsLoadingDynamicContent);
  Server.ClearFaults();
  Arena()->RequestLeaderboard("arena_harbour");
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("Ann") && !Lobby().IsLoadingDynamicContent; }));
}

// A player who hasn't fought yet has no score.
TEST_F(LobbyTest, AfterABattleWithoutPointsThePlayerSeesZero) {
  const auto harbour = Arena()->GetTournamentById("arena_harbour");
  const auto score = [] {
    const auto rows = Engine::Scenes::FindAll<ArenaTournamentLobbyCompetitorViewModel>();
    const auto own = std::ranges::find_if(rows, [](const auto* row) { return row->IsCurrentPlayer.Value(); });
    return own == rows.end() ? "nobody's" : (*own)->TotalScore.Value();
  };
  Open("ARENA_TOURNAMENT_LOBBY", harbour);
  EXPECT_EQ(score(), "");
  UnseenBattle::Decide = [](const auto&) { return std::nullopt; };  // the player gives up
  ASSERT_TRUE(Fight("arena"));
  ASSERT_TRUE(Leave());
  harbour->Leaderboard = nullptr;  // as after a restart of the game
  Arena()->RequestLeaderboard("arena_harbour");
  Open("ARENA_TOURNAMENT_LOBBY", harbour);
  EXPECT_EQ(score(), "0");
}

TEST_F(LobbyTest, ReopeningTheLobbyUpdatesItEvenWithoutRealtimeMessages) {
  ASSERT_NO_FATAL_FAILURE(Join());
  Open("ARENA_TOURNAMENT_HUB");
  Server.Channel.SetFaults({.Lost = 1});
  Pass(Minute);  // by then the pool is full
  Open("ARENA_TOURNAMENT_LOBBY", Island());
  EXPECT_TRUE(CanTap("BATTLE") && CanRead("Cleo")) << Texts();
}

TEST_F(LobbyTest, RandomTapsAlwaysLeadHome) {
  static constexpr const char* calls[] = {"/arena/getLeaderboard", "/arena/evaluate", "/arena/getStates",
                                          "/arena/claim", "/infobutton/listHashInfo"};
  static const std::vector<std::string> buttons{"See ranking", "Info", "BATTLE", "CLAIM", "Claim",     "Join",
                                                "Battle log",  "Back", "Ann",    "Close", "Arena shop"};
  const auto leave = [this] {  // a lost connection may have restarted the game
    App->FramesUntil([] { return State() == GameState::Home || CanTap("Retry") || CanTap("OK"); });
    for (int32_t layer : {2, 1}) Morvent::UIManager::Instance().DisableLayer(layer);
    if (State() == GameState::Home) Locator().Resolve<BackButtonFacade>()->GoHome();
    return GoHome();
  };
  const int64_t end = Server.Time() + 6 * Day;  // until then the hub lists the tournaments
  ForEachLife(1, 40, [&](uint32_t seed) {
    std::mt19937 random(seed);
    std::string story;
    for (int32_t tap = 0; tap < 200; ++tap) {
      if (State() != GameState::Home) ASSERT_TRUE(leave()) << story;
      if (IsHome()) {
        story = "hub";
        Morvent::UIManager::Instance().ChangeState("ARENA_TOURNAMENT_HUB");
        Wait(1);
      }
      if (random() % 10 == 0) Server.InjectFault(calls[random() % std::size(calls)], Fault(random() % 6));
      if (random() % 20 == 0 && Server.Time() < end) Pass(random() % 2 == 0 ? Minute : Hour), story += ", time";
      story += TapAnything(random, buttons);
      App->Frames(int32_t(random() % 40));
      for (const char* button : {"OK", "Retry"}) {
        if (CanTap(button)) Tap(button);
      }
    }
    Server.ClearFaults();
    WaitForResponses();
    ASSERT_TRUE(leave()) << story;
    Morvent::UIManager::Instance().ChangeState("ARENA_TOURNAMENT_HUB");
    ASSERT_TRUE(App->FramesUntil([] { return CanRead("The harbour"); })) << story << " " << Texts();
    ASSERT_TRUE(GoHome());
  });
}

}  // namespace
}  // namespace Quib
