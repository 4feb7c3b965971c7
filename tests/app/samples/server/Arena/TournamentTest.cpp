// A tournament from joining it to the claim, over time.
#include "engine/device/Bridge.h"
#include "protocol/arena_leaderboards.h"
#include "protocol/notifications.h"
#include "source/Features/Arena/ArenaBattleModeFacade.h"
#include "source/Features/Arena/ArenaTournamentContexts.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Arena/ArenaTournamentService.h"
#include "source/Features/Arena/SubscriptionRequirements.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"
#include "source/Game/Device/MobileFacade.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/TournamentPlayer.h"

namespace Quib {
namespace {

using Phase = ETournamentState;
struct TournamentTest : TournamentPlayer {};

TEST_F(TournamentTest, RealtimeMessagesLeadATournamentFromJoiningToTheClaim) {
  EXPECT_FALSE(Arena()->AreAllEventsSeen());
  Arena()->MarkEventsAsSeen();
  ASSERT_EQ(Arena()->GetState(*Island()), Phase::StartElegible);
  const int32_t tickets = Has("ticket"), gold = Has("gold"), pieces = Has("piece_ember"), masks = Has("masks");
  EXPECT_TRUE(Defend({"chief", "judge", "mend", "wall"}));
  EXPECT_TRUE(App->FramesUntil([] { return Shows("ARENA_TOURNAMENT_LOBBY"); }));
  EXPECT_FALSE(UIManagerUtils::IsAtUIState("BLOCKER_LOADING"));
  EXPECT_EQ(Has("ticket"), tickets - 1);
  EXPECT_EQ(Arena()->GetState(*Island()), Phase::WaitingForBattleReady);
  EXPECT_FALSE(Arena()->AreAllEventsSeen());

  const int32_t polls = Server.Count("/arena/evaluate");
  Pass(Minute);
  ASSERT_TRUE(WaitForState(Phase::BattlesReady));
  EXPECT_EQ(Server.Count("/arena/evaluate"), polls);
  ASSERT_TRUE(App->FramesUntil([] { return Island()->IsMatchmakingReady() && Island()->HasLeaderboard(); }));
  EXPECT_EQ(Island()->Leaderboard->Competitors().size(), 4u);

  ModePlayer::Stage = "arena_island";
  ModePlayer::Team = {"ogre", "storm", "ember", "drum"};
  ASSERT_TRUE(Fight("arena"));
  ASSERT_TRUE(End()->IsVictory);
  // Points for one knock-out, a team without losses and a quick victory.
  EXPECT_TRUE(App->FramesUntil([] { return Island()->PlayerScore() == 80; }));
  const Engine::Ref<ArenaTournamentService> service = ServiceLookup();
  for (int32_t number : {1, 2}) {
    const auto reward = service->TryPopAvailableMilestoneRewards("arena_island");
    ASSERT_TRUE(reward);
    EXPECT_EQ(reward->MilestoneNumber, number);
    EXPECT_EQ(reward->PiecesCount.at("ember").StartCountPieces, pieces + 5 * (number - 1));
    EXPECT_EQ(reward->PiecesCount.at("ember").EndCountPieces, pieces + 5 * number);
  }
  EXPECT_FALSE(service->TryPopAvailableMilestoneRewards("arena_island"));
  EXPECT_EQ(Has("gold"), gold + 100);
  // Characters who have fought can't attack again.
  EXPECT_TRUE(App->FramesUntil([] { return Island()->BattleInfo->UsedAttackers.size() == 4; }));
  ASSERT_TRUE(Leave());

  int32_t attacks = 0;
  Arena()->OnBattleDefended().Add([&attacks](const auto&) { ++attacks; });
  Pass(2 * Hour);
  EXPECT_TRUE(WaitInRealTime([&attacks] { return attacks == 3; }));
  EXPECT_TRUE(App->FramesUntil([] { return Island()->HasBattleLogChanged; }));
  Pass(2 * Hour);
  ASSERT_TRUE(WaitForState(Phase::Claimable));
  EXPECT_EQ(Island()->GetPlayerRankNumber(), 1);

  Arena()->RequestClaimTournamentRewards(Island());
  EXPECT_TRUE(App->FramesUntil([] { return Shows("RANKING_LEADERBOARDS"); }));
  EXPECT_FALSE(UIManagerUtils::IsAtUIState("BLOCKER_LOADING"));
  const auto claimed = UIManagerUtils::GetContextForState("RANKING_LEADERBOARDS").Get<ArenaClaimRewardsContext>();
  EXPECT_EQ(claimed.Competitors.size(), 3u);
  EXPECT_TRUE(claimed.ShowMasks);
  EXPECT_EQ(claimed.Masks, 10);
  EXPECT_EQ(Has("masks"), masks + 10);
  EXPECT_EQ(Has("gold"), gold + 600);
  EXPECT_EQ(Arena()->GetState(*Island()), Phase::Claimed);

  const std::string pool = "private-arena-pool-" + Island()->BattleInfo->PoolId;
  EXPECT_EQ(Server.Channel.Listeners(pool), 1);
  Server.AdvanceTime(2 * Hour);  // the time for claiming is over, and the player can join again
  Arena()->PollTournaments();
  EXPECT_TRUE(WaitForState(Phase::StartElegible));
  EXPECT_TRUE(WaitInRealTime([&] { return Server.Channel.Listeners(pool) == 0; }));
}

// Each pool of the island has ended before the next one begins.
TEST_F(TournamentTest, FailedJoinsAndClaimsBlockNothingAndTheNextPollIsRight) {
  const auto endPool = [this] {
    Pass(Minute);
    if (Arena()->GetState(*Island()) == Phase::WaitingForBattleReady) WaitForState(Phase::BattlesReady);
    Server.AdvanceTime(6 * Hour);
    Arena()->PollTournaments();
    return WaitForState(Phase::StartElegible);
  };
  const auto isFreeAgain = [this] {  // whether the screen is free; the game only reports refusals
    const bool isFree = App->FramesUntil([] { return !UIManagerUtils::IsAtUIState("BLOCKER_LOADING"); });
    App->Frames(20);
    Server.ClearFaults();
    Locator().Resolve<BackButtonFacade>()->GoHome();
    return isFree && GoHome();
  };
  for (const char* path : {"/arena/subscribe", "/arena/getStates"}) {
    for (Samples::Fault fault : Engine::EnumValues<Samples::Fault>()) {
      SCOPED_TRACE(std::string(path) + " " + Engine::EnumName(fault));
      ASSERT_TRUE(WaitForResponses());  // so that the error applies to the next request, not to the last poll
      const int32_t tickets = Has("ticket");
      Server.InjectFault(path, fault, fault == Samples::Fault::Silence ? 3 : 10);
      Defend({"chief", "judge", "mend", "wall"});
      ASSERT_TRUE(isFreeAgain());
      const bool hasJoined = path == std::string("/arena/getStates") || fault >= Samples::Fault::Broken;
      Arena()->PollTournaments();
      EXPECT_TRUE(WaitForState(hasJoined ? Phase::WaitingForBattleReady : Phase::StartElegible));
      EXPECT_TRUE(App->FramesUntil([&] { return Has("ticket") == tickets - hasJoined; }));
      if (hasJoined) ASSERT_TRUE(endPool());
    }
  }
  // The player doesn't fight, and so is last. This many masks are enough to lose some each time.
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Give(call, "masks", 20'000); });
  Engine::Ref<InventoryService>(ServiceLookup())->UpdatePlayerModels({});
  ASSERT_TRUE(App->FramesUntil([] { return Has("masks") >= 20'000; }));
  for (Samples::Fault fault : Engine::EnumValues<Samples::Fault>()) {
    SCOPED_TRACE(std::string("/arena/claim ") + Engine::EnumName(fault));
    Defend({"chief", "judge", "mend", "wall"});
    ASSERT_TRUE(WaitForState(Phase::WaitingForBattleReady));
    Pass(Minute);
    ASSERT_TRUE(WaitForState(Phase::BattlesReady));
    Pass(4 * Hour);
    ASSERT_TRUE(WaitForState(Phase::Claimable));
    const int32_t masks = Has("masks");
    Server.InjectFault("/arena/claim", fault, 10);
    Arena()->RequestClaimTournamentRewards(Island());
    ASSERT_TRUE(isFreeAgain());
    const bool hasClaimed = fault >= Samples::Fault::Broken;
    Arena()->PollTournaments();
    EXPECT_TRUE(WaitForState(hasClaimed ? Phase::Claimed : Phase::Claimable));
    EXPECT_TRUE(App->FramesUntil([&] { return Has("masks") == masks - 5 * hasClaimed; }));
    ASSERT_TRUE(endPool());
  }
}

TEST_F(TournamentTest, WithoutATicketThePlayerPaysWithGemsAfterConfirmation) {
  Server.Player()->Of<Samples::Inventory>().Items.PlayerTokenListResponse->PlayerTokenList.clear();
  Engine::Ref<InventoryService>(ServiceLookup())->SetItemAmount("ticket", 0);
  const int32_t gems = Has("gems");
  EXPECT_FALSE(Defend({"chief", "judge", "mend", "wall"}));
  ASSERT_TRUE(App->FramesUntil([] { return Shows("YES_NO_DIALOGUE"); }));
  EXPECT_EQ(Server.Count("/arena/subscribe"), 0);
  UIManagerUtils::GetContextForState("YES_NO_DIALOGUE").Get<ActionDialogContext>().ConfirmActionCallback();
  EXPECT_TRUE(App->FramesUntil([] { return Shows("ARENA_TOURNAMENT_LOBBY"); }));
  EXPECT_EQ(Arena()->GetState(*Island()), Phase::WaitingForBattleReady);
  EXPECT_EQ(Has("gems"), gems - 20);
}

// While a character defends, the server refuses changes of its gadgets.
TEST_F(TournamentTest, ANewGadgetIsSentBeforeItsCharacterDefends) {
  const Engine::Ref<GadgetService> gadgets = ServiceLookup();
  ASSERT_TRUE(App->FramesUntil([&] { return gadgets->IsListGadgetsRequestDone; }));
  gadgets->Equip(0, "my_gadget_1", "chief");
  ASSERT_TRUE(Defend({"chief", "judge", "mend", "wall"}));
  EXPECT_TRUE(WaitForState(Phase::WaitingForBattleReady));
  EXPECT_EQ(Server.Count("/gadgets/updatePlayerGadgets"), 1);
}

TEST_F(TournamentTest, ATableOfRewardsIsRequestedOnce) {
  const int32_t requests = Server.Count("/infobutton/listHashInfo");
  for (int32_t visit = 0; visit < 2; ++visit) {
    std::string reported;
    Arena()->GetArenaRewardDrops("arena_first", false,
                                 [&reported](const auto& drops) {
                                   for (const auto& drop : drops)
                                     reported += std::to_string(drop->Max) + " " + drop->ItemId + ";";
                                 },
                                 {});
    EXPECT_TRUE(App->FramesUntil([&] { return !reported.empty(); }));
    EXPECT_EQ(reported, "5 iron;500 gold;10 piece_ember;");
  }
  EXPECT_EQ(Server.Count("/infobutton/listHashInfo"), requests + 1);
}

TEST_F(TournamentTest, ATournamentsDatesCanBeReloaded) {
  const int64_t end = std::exchange(Island()->EventEndDate, 1);
  const Engine::Ref<ArenaTournamentService> service = ServiceLookup();
  service->RequestConfigs({"arena_island"});
  EXPECT_TRUE(App->FramesUntil([end] { return Island()->EventEndDate == end; }));
}

TEST_F(TournamentTest, ARescheduledTournamentShowsItsNewDates) {
  const auto storm = Arena()->GetTournamentById("arena_storm");
  const int64_t start = storm->StartDate, end = storm->EventEndDate;
  Server.AdvanceTime(start + Minute - Server.Time());
  for (const int64_t by : {Day, int64_t(0)}) {  // first it doesn't start today, then it does
    Server.AlterResponses([by](Client::TBase& record) {
      auto* response = dynamic_cast<Client::TEvaluateArenaTournamentResponse*>(&record);
      if (!response) return;
      for (auto& offer : response->ArenaEventResults) {
        if (offer.EventId != "arena_storm") continue;
        offer.State = by > 0 ? Client::TELiveOpsEventState::PREVIEW : Client::TELiveOpsEventState::STARTED;
        if (!offer.ArenaEvent.IsSet()) continue;
        for (auto* date : {&offer.ArenaEvent->StartDate, &offer.ArenaEvent->EndDate}) *date = *date + by;
      }
    });
    for (int32_t poll = 0; poll < 2; ++poll) Arena()->PollTournaments(), Settle();
    EXPECT_EQ(Arena()->GetState(*storm), by > 0 ? Phase::Preview : Phase::StartElegible);
    EXPECT_EQ(storm->StartDate, start + by);
    EXPECT_EQ(storm->EventEndDate, end + by);
  }
}

// Messages about an old pool may arrive late, or the pool may never have been claimed.
TEST_F(TournamentTest, MessagesAboutThePreviousPoolDoNotChangeTheNextOne) {
  EXPECT_TRUE(Defend({"chief", "judge", "mend", "wall"}));
  ASSERT_TRUE(WaitForState(Phase::WaitingForBattleReady));
  Pass(Minute);
  ASSERT_TRUE(WaitForState(Phase::BattlesReady));
  const std::string lastPool = "private-arena-pool-" + Island()->BattleInfo->PoolId;
  ASSERT_TRUE(WaitInRealTime([&] { return Server.Channel.Listeners(lastPool) == 1; }));
  Server.AdvanceTime(6 * Hour);
  Arena()->PollTournaments();
  ASSERT_TRUE(WaitForState(Phase::StartElegible));

  EXPECT_TRUE(Defend({"chief", "judge", "mend", "wall"}));
  ASSERT_TRUE(WaitForState(Phase::WaitingForBattleReady));
  Server.Channel.Push(lastPool, "arena-state-update-event", R"({"arenaEventState": "COMPLETED", "totalPlayers": 4})");
  Pass(Minute);
  EXPECT_TRUE(WaitForState(Phase::BattlesReady));
  EXPECT_TRUE(WaitInRealTime([&] { return Server.Channel.Listeners(lastPool) == 0; }));
}

TEST_F(TournamentTest, ABattleLeftInTheLastPoolIsNotLostInTheNextOne) {
  const auto join = [this] {
    EXPECT_TRUE(Defend({"chief", "judge", "mend", "wall"}));
    Play(3);
    Pass(Minute);
    Server.ClearFaults();
    Arena()->PollTournaments();
    return WaitForState(Phase::BattlesReady);
  };
  ASSERT_TRUE(join());
  ModePlayer::Stage = "arena_island";
  ModePlayer::Team = {"ogre", "storm", "ember", "drum"};
  UnseenBattle::Begins.Add([](auto&) { End()->Stage()->OnBattleFinished = {}; });
  ModePlayer::Begin("arena");
  ASSERT_TRUE(App->FramesUntil([] { return End()->WaitingFinishedRequest; }));
  ASSERT_TRUE(Leave());
  Server.AdvanceTime(6 * Hour);
  Arena()->PollTournaments();
  ASSERT_TRUE(WaitForState(Phase::StartElegible));

  // Otherwise such a request would end the old battle before the new pool's battles begin.
  Server.InjectFault("/arena/getStates", Samples::Fault::Refused, 1000);
  ASSERT_TRUE(join());
  const auto& battles = Island()->BattleInfo->DetailsDictionary[AccountSystem::Instance().Owner()];
  EXPECT_TRUE(std::ranges::none_of(battles, &ArenaTournamentBattleDetail::HasValidScore));
}

TEST_F(TournamentTest, RivalsThatFailedToLoadArriveWithTheNextPoll) {
  Server.InjectFault("/arena/getLeaderboard", Samples::Fault::Fails, 20);
  EXPECT_TRUE(Defend({"chief", "judge", "mend", "wall"}));
  ASSERT_TRUE(WaitForState(Phase::WaitingForBattleReady));
  Settle();
  ASSERT_FALSE(Island()->HasLeaderboard());
  Server.ClearFaults();
  Arena()->PollTournaments();
  EXPECT_TRUE(WaitInRealTime([] { return Island()->HasLeaderboard(); }));
}

struct ArenaReminderTest : TournamentTest {
  void SetUp() override {
    using enum Client::TELocalNotificationCategory;
    for (auto category : {ARENA_CALL_TO_ACTION_LONG, ARENA_CALL_TO_ACTION_SHORT}) {
      const auto catalogue = Server.World().Of<Samples::Catalogue>();
      auto& models = catalogue->Models;
      auto& content = models.NotificationContentListResponse->NotificationContentList.emplace_back();
      content.Id = content.LocalizationKeysMap["DESCRIPTION"] = Engine::EnumName(category);
      auto& reminder = models.LocalNotificationListResponse->LocalNotificationList.emplace_back();
      reminder.Id = "remind_" + content.Id;
      reminder.Category = category;
      reminder.NotificationConfigList = std::vector<std::string>{content.Id};
    }
    TournamentTest::SetUp();
    Locator().Resolve<MobileFacade>()->EnableNotificationForTheFirstTime();
  }
  // Returns the minutes until the device shows the reminder if the player leaves the game now; 0: never.
  static int64_t MinutesTo(const std::string& reminder) {
    const std::string proxy = "com.kestrix.notification.engine.NotificationEngineProxy.";
    Engine::Application::SetPause(true);
    int64_t minutes = 0;
    for (const auto& call : Engine::Bridge::Calls(proxy)) {
      if (call.Name == proxy + "clearLocalNotifications") minutes = 0;
      if (call.Name != proxy + "scheduleLocalNotification" || call.Arguments[1].ToText() != reminder) continue;
      minutes = call.Arguments[2].ToInt() / 60;
    }
    Engine::Application::SetPause(false);
    return minutes;
  }
};

TEST_F(ArenaReminderTest, RemindersComeBeforeTheNextPhaseOfAnyJoinedTournament) {
  EXPECT_TRUE(Defend({"chief", "judge", "mend", "wall"}));
  ASSERT_TRUE(WaitForState(Phase::WaitingForBattleReady));
  Pass(Minute);
  ASSERT_TRUE(WaitForState(Phase::BattlesReady));
  Settle();
  const int64_t harbour = 3 * 24 * 60;  // the island's battles last four hours, too short for the long reminder
  EXPECT_NEAR(MinutesTo("ARENA_CALL_TO_ACTION_LONG"), harbour - 240, 3);
  EXPECT_NEAR(MinutesTo("ARENA_CALL_TO_ACTION_SHORT"), 4 * 60 - 40, 3);
}

struct ArenaDaysTest : TournamentTest {
  void Do(const std::string& action, std::mt19937& random) override {
    const auto island = Island();
    if (action == "join" && island && Arena()->GetState(*island) == Phase::StartElegible) {
      Defend({"chief", "judge", "mend", "wall"});
    } else if (action == "wait") {
      const int64_t times[] = {-10 * Minute, Minute / 2, Minute, Hour, 2 * Hour, 4 * Hour};
      Pass(times[random() % std::size(times)]);
    } else if (action == "fight") {
      const auto stage = random() % 2 == 0 ? island : Arena()->GetTournamentById("arena_harbour");
      if (!stage || Arena()->GetState(*stage) != Phase::BattlesReady || !stage->HasLeaderboard()) return;
      ModePlayer::Stage = stage->Id;
      ModePlayer::Team = random() % 2 == 0 ? std::vector<std::string>{"ogre", "storm", "ember", "drum"}
                                           : std::vector<std::string>{"chief", "judge", "mend", "wall"};
      UnseenBattle::Decide = {};
      if (random() % 4 == 0) UnseenBattle::Decide = [](const auto&) { return std::nullopt; };  // the player gives up
      ModePlayer::Begin("arena");
      App->FramesUntil([] { return !End()->WaitingFinishedRequest && (Shows("END_MATCH_ARENA") || Shows("ERROR")); });
    } else if (action == "claim" && island) {
      Arena()->RequestClaimTournamentRewards(island);
      App->Frames(10);
      if (CanTap("OK")) Tap("OK");  // closes the message that it was too late
    } else if (action == "poll") {
      Arena()->PollTournaments();
    } else if (action == "news" && island && island->IsSubscribed()) {  // a late realtime message
      const bool isReady = island->BattleInfo->DuelState != EDuelState::Waiting && random() % 2 == 0;
      Server.Channel.Push("private-arena-pool-" + island->BattleInfo->PoolId, "arena-state-update-event",
                          isReady ? R"({"arenaEventState": "BATTLES_READY", "totalPlayers": 4})"
                                  : R"({"arenaEventState": "WAITING", "totalPlayers": 1})");
    }
  }
  void Refresh() override {
    for (int32_t i = 0; i < 3; ++i) {
      Server.AdvanceTime(31'000);
      Arena()->PollTournaments();
      Settle();
    }
  }
  std::string Seen() override {
    std::string seen;
    for (const char* item : {"gold", "gems", "ticket", "masks", "piece_ember"}) {
      seen += std::to_string(Has(item)) + " " + item + " ";
    }
    for (const auto& tournament : Arena()->GetAllTournaments()) {
      seen += tournament->Id + " " + Engine::EnumName(Arena()->GetState(*tournament)) + " free " +
              std::to_string(tournament->RemainingFreeSubscriptions) + "\n";
      if (const auto pool = tournament->BattleInfo) {
        seen += pool->PoolId + " since " + std::to_string(pool->SprintStartTimestamp) + " for " +
                std::to_string(pool->PlayersParticipating) + " without " + std::to_string(pool->UsedAttackers.size()) +
                "\n";
        for (const auto& [attacker, battles] : pool->DetailsDictionary) {
          for (const auto& battle : battles) {
            if (battle.HasValidScore)
              seen += attacker + "-" + battle.DefenderId + ":" + std::to_string(battle.Score) + " ";
          }
        }
      }
      for (const auto& competitor : tournament->Leaderboard ? tournament->Leaderboard->Competitors()
                                                            : ArenaTournamentLeaderboard::CompetitorList()) {
        seen += competitor->Name + " " + std::to_string(competitor->Score) + "/" +
                std::to_string(competitor->TotalBattlesDone) + " ";
      }
      seen += "\n";
    }
    return seen;
  }
};

TEST_F(ArenaDaysTest, AfterRandomDaysTheArenaMatchesTheServer) {
  Run("/arena/", {"join", "join", "wait", "wait", "fight", "claim", "poll", "news", "reset", "restart"});
  if (getenv("LONG_RUNS")) Run("/battle/finish", {"join", "wait", "fight", "fight", "claim", "news"});
}

}  // namespace
}  // namespace Quib
