// The way to a boss by taps: the boss, the stages, and the achievements.
#include "app/samples/server/Leaderboards.h"
#include "app/samples/server/Zaph.h"
#include "protocol/zaph_alliance_events.h"
#include "protocol/zaph_alliance_scores.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Campaign/ECampaignGroupFlags.h"
#include "source/Features/Home/TopBar/TopAllianceInfoViewModel.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Zaph/Achievements/ZaphAchievementCardViewModel.h"
#include "source/Features/Zaph/Event/ZaphEventDescriptionCardViewModel.h"
#include "source/Features/Zaph/Event/ZaphEventViewModel.h"
#include "source/Features/Zaph/Event/ZaphStageCardViewModel.h"
#include "source/Features/Zaph/Info/ZaphStageInfoTabMembersScores.h"
#include "source/Features/Zaph/ZaphBattleModeFacade.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"
#include "source/Features/Zaph/ZaphStageMemberScore.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Services/ServiceLookup.h"
#include "source/Game/TopBar/TopBarPreviewFacade.h"
#include "tests/support/PlayedModes.h"
#include "tests/support/RandomLives.h"
#include "tests/support/RandomTaps.h"

namespace Quib {
namespace {

using Samples::Fault;

struct ZaphScreensTest : PlayedModes {
  void SetUp() override {
    PlayedModes::SetUp();
    The<AllianceFacade>()->JoinAlliance("Green Star", {}, {});
    ASSERT_TRUE(App->FramesUntil([] { return The<AllianceFacade>()->IsPlayerInAlliance(); }));
    ASSERT_TRUE(App->FramesUntil([] { return Crew() != nullptr; }));
    GoHome();
  }
  static ZaphEventFacade::Event Crew() { return The<ZaphEventFacade>()->GetEventById("zaph_crew"); }
  static bool IsWaiting() {  // a loading animation is visible
    const auto turns = [](const auto* part) { return part->IsShown() && part->IsLoading; };
    const auto cards = Engine::Scenes::FindAll<ZaphStageCardViewModel>();
    const auto achievements = Engine::Scenes::FindAll<ZaphAchievementCardViewModel>();
    const auto members = Engine::Scenes::FindAll<ZaphStageInfoTabMembersScores>();
    return std::ranges::any_of(Engine::Scenes::FindAll<ZaphEventViewModel>(), turns) ||
           std::ranges::any_of(cards, [](const auto* card) { return card->IsShown() && card->IsLoadingRewards; }) ||
           std::ranges::any_of(achievements, [](const auto* card) { return card->IsShown() && card->ShowLoading; }) ||
           std::ranges::any_of(members, [](const auto* page) { return page->ShowLoadingRunner.Value(); });
  }
  void BeatThreeStages() {
    Server.RunAsPlayer([](Samples::ServerCall& call) {
      for (const char* stage : {"crew_shallows", "crew_deep"}) Samples::BeatBossStage(call, stage, 300);
      Samples::BeatBossStage(call, "crew_reef", 900, {"crew_points"});
    });
    Crew()->BattleAchievementsStatusDirty = true;
    Crew()->Stages.clear();
  }
  bool Until(const std::string& target) {  // until this can be tapped and has stopped moving
    const bool isThere = App->FramesUntil([&target] { return CanTap(target); });
    Wait(1);
    return isThere;
  }
  void OpenBestHeroes() {
    The<ZaphEventFacade>()->OpenZaphEvent(Crew());
    ASSERT_TRUE(Until("About")) << Texts();
    Tap("About");
    Wait(1);
    Tap("Best heroes");
    Wait(1);
  }
};

TEST_F(ZaphScreensTest, ABossCanBeFoughtFromTheHubByTaps) {
  Morvent::UIManager::Instance().ChangeState("GAME_MODES", ECampaignGroupFlags::Event);
  ASSERT_TRUE(Until("THE OGRE'S CREW")) << Texts();
  Tap("THE OGRE'S CREW");
  ASSERT_TRUE(Until("The ogre's crew")) << Texts();
  Wait(3);
  EXPECT_TRUE(CanRead("0/50")) << Texts();
  EXPECT_EQ(Engine::Scenes::FindAll<AllianceEventIcon>().size(), 1u);
  Tap("The ogre's crew");
  ASSERT_TRUE(Until("The shallows")) << Texts();
  Tap("About");
  Wait(2);
  for (const char* tab : {"Points", "Alliance", "Best heroes", "About the boss"}) {
    Tap(tab);
    Wait(2);
  }
  Tap("Close");
  Wait(1);
  Tap("Achievements");
  Wait(1);
  EXPECT_TRUE(CanRead("Locked")) << Texts();
  Tap("OK");
  Wait(1);
  Tap("Battle");
  EXPECT_TRUE(App->FramesUntil([] { return Shows("SET_ATTACKERS"); }));
  Wait(1);
  const auto& trending = Crew()->Stages.at(0)->TrendingToons;
  ASSERT_FALSE(trending.empty());
  EXPECT_TRUE(The<TeamSelectionFacade>()->GetCharacterRecommendationInfo(trending[0]));
}

TEST_F(ZaphScreensTest, NoTeamIsSelectedForABossWhoHasLeft) {
  The<ZaphEventFacade>()->OpenZaphEvent(Crew());
  ASSERT_TRUE(Until("Battle")) << Texts();
  Server.AdvanceTime(9 * Day);
  The<InventoryFacade>()->UpdatePlayerModels({});  // the response contains the new time
  WaitForResponses();
  Tap("Battle");
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("The boss has gone."); })) << Texts();
}

TEST_F(ZaphScreensTest, TheTopBarShowsTheEnergyOnceItIsLoaded) {
  for (const char* screen : {"ZAPH_EVENT_HUB", "ZAPH_EVENT"}) {
    SCOPED_TRACE(screen);
    Server.InjectFault("/energy/listGame", Fault::Refused, 10);
    Start();
    ASSERT_TRUE(GoHome());
    ASSERT_TRUE(App->FramesUntil([] { return Crew() != nullptr; }));
    Morvent::UIManager::Instance().ChangeState(screen, Crew());
    Wait(1);
    EXPECT_TRUE(The<TopBarPreviewFacade>()->HeldPlaces()->Items.empty());
    Server.ClearFaults();
    The<GameItemService>()->ListGameEnergies();
    WaitForResponses();
    EXPECT_EQ(The<TopBarPreviewFacade>()->HeldPlaces()->Items.size(), 1u);
  }
}

TEST_F(ZaphScreensTest, AnEventWithoutAnEndHasNoCountdown) {
  The<ZaphEventFacade>()->OpenZaphHub();
  ASSERT_TRUE(Until("The ogre's crew"));
  EXPECT_TRUE(CanRead("Ends in")) << Texts();
  Client::TZaphAllianceEvent endless;
  endless.State = Client::TELiveOpsEventState::STARTED;
  endless.EndDate = -1;
  for (auto* card : Engine::Scenes::FindAll<ZaphEventDescriptionCardViewModel>()) {
    card->OnHide();
    card->SetData(std::make_shared<ZaphEventInfo>(endless));
    card->OnShow();
  }
  Wait();
  EXPECT_FALSE(CanRead("Ends in")) << Texts();
}

TEST_F(ZaphScreensTest, OpeningAnEndedEventGivesTheReward) {
  const int32_t gold = Has("gold");
  Server.Player().Of<Samples::EventPoints>()->ByEvent["crew_race"] = 5000;
  Server.AdvanceTime(6 * Day + Hour);
  Start();
  ASSERT_TRUE(GoHome());
  ASSERT_TRUE(App->FramesUntil([] { return Crew() && The<AllianceFacade>()->IsPlayerInAlliance(); }));
  WaitForResponses();
  The<ZaphEventFacade>()->OpenZaphEvent(Crew());  // like the list of the alliance's events
  EXPECT_TRUE(App->FramesUntil([gold] { return Has("gold") == gold + 3000; })) << Texts();
}

TEST_F(ZaphScreensTest, WithoutVictoriesNoHeroesAreRecommended) {
  Server.AlterResponses([](Client::TBase& record) {
    auto* toons = dynamic_cast<Client::TZaphAllianceTrendingToonsResponse*>(&record);
    if (toons) toons->RankedToonsByStage["crew_shallows"].clear();
  });
  OpenBestHeroes();
  EXPECT_TRUE(CanRead("Nobody knows yet who wins here.") && !CanRead("They reach Ash before the tide turns"))
      << Texts();
}

TEST_F(ZaphScreensTest, AnAchievementIsClaimedForAllStagesAtOnce) {
  BeatThreeStages();
  The<ZaphEventFacade>()->OpenZaphEventOnAchievement(Crew());
  ASSERT_TRUE(Until("Claim")) << Texts();
  Wait(2);
  Tap("Stages");
  ASSERT_TRUE(Until("The trench")) << Texts();  // the list has scrolled to the next unbeaten stage
  EXPECT_TRUE(CanRead("900") && CanRead("Record")) << Texts();
  Tap("About", "The trench");
  Wait(1);
  Tap("Points");
  Wait(1);
  Tap("Close");
  Wait(1);
  Tap("Achievements");
  ASSERT_TRUE(Until("Claim")) << Texts();
  const int32_t gems = Has("gems");
  Tap("Claim");
  Wait(3);
  EXPECT_EQ(Has("gems"), gems + 11);
}

TEST_F(ZaphScreensTest, ACharactersScreenReturnsToItsPage) {
  BeatThreeStages();
  OpenBestHeroes();
  Tap("Toon");
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("COLLECTION_STATS"); })) << Texts();
  Wait(2);
  PressBackKey();
  EXPECT_TRUE(App->FramesUntil([] { return Shows("ZAPH_EVENT") && CanRead("These heroes win most often here"); }))
      << Texts();
  Wait(1);
  Tap("Close");
  EXPECT_TRUE(Until("The trench")) << Texts();
}

TEST_F(ZaphScreensTest, ThePlayersTeamIsListedWithItsPower) {
  ASSERT_TRUE(Fight("zaph"));
  ASSERT_TRUE(Leave());
  ZaphEventFacade::Scores scores;
  The<ZaphEventFacade>()->GetMembersScores(Crew(), Crew()->Stages.at(0),
                                           [&](const auto& reported) { scores = reported; });
  ASSERT_TRUE(App->FramesUntil([&] { return !scores.empty(); }));
  const auto own = std::ranges::find(scores, AccountSystem::Instance().Owner(), &ZaphStageMemberScore::PlayerId);
  ASSERT_NE(own, scores.end());
  ASSERT_FALSE(own->Team.empty());
  for (const auto& fighter : own->Team) EXPECT_GT(fighter.Power, 0) << fighter.CharactedId;
}

TEST_F(ZaphScreensTest, AVisitLeavesNothingInMemory) {
  BeatThreeStages();
  const auto visit = [this] {
    The<ZaphEventFacade>()->OpenZaphHub();
    for (const char* target : {"The ogre's crew", "About", "Alliance", "Close", "Achievements", "Stages"}) {
      EXPECT_TRUE(Until(target)) << target << ": " << Texts();
      Tap(target);
      Wait(1);
    }
    EXPECT_TRUE(GoHome());
    Wait(1);
    return Engine::Scenes::FindAll<Engine::Component>(true).size();
  };
  for (int32_t i = 0; i < 2; ++i) visit();
  const size_t after = visit();
  const int32_t more = getenv("LONG_RUNS") ? 46 : 6;
  for (int32_t i = 0; i < more; ++i) visit();
  EXPECT_EQ(visit(), after);
}

struct SeenBossTest : ZaphScreensTest {
  SeenBossTest() { UnseenBattle::IsStageSeen = true; }
  ~SeenBossTest() override { UnseenBattle::IsStageSeen = false; }
};

TEST_F(SeenBossTest, DuringTheBattleOnlyTheBossIsExplained) {
  ModePlayer::Begin("zaph");
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Auto"); }, 5000)) << Texts();
  The<ZaphBattleModeFacade>()->GetStageData()->HandleStageTotemClicked();  // like a tap on the totem
  ASSERT_TRUE(Until("Close")) << Texts();
  EXPECT_TRUE(CanRead("Ash has tied the boats together. Take him out first.") && !CanRead("Best heroes")) << Texts();
  Tap("Close");
  Wait();
  EXPECT_TRUE(CanTap("Auto")) << Texts();
}

TEST_F(ZaphScreensTest, AnUnreliableConnectionLeavesNoLoadingAnimation) {
  static constexpr Fault faults[] = {Fault::Refused, Fault::Fails, Fault::Silence, Fault::Broken, Fault::Garbled};
  for (const char* request : {"/zaph/alliance/getZaphAllianceStages", "/zaph/alliance/getPlayerBossAchievement",
                              "/zaph/alliance/getStageMembersScores", "/zaph/alliance/getTrendingToons/"}) {
    for (const Fault fault : faults) {
      SCOPED_TRACE(std::string(request) + " " + std::string(Engine::EnumName(fault)));
      ASSERT_TRUE(GoHome());
      ASSERT_TRUE(App->FramesUntil([] { return Crew() != nullptr; }));
      BeatThreeStages();
      Server.InjectFault(request, fault, 3);
      The<ZaphEventFacade>()->OpenZaphEvent(Crew());
      for (int32_t step = 0; step < 12; ++step) {
        for (const char* target : {"OK", "Retry", "About", "Alliance", "Close", "Achievements"}) {
          if (CanTap(target)) Tap(target);
        }
        Wait(1);
      }
      Server.ClearFaults();
      EXPECT_TRUE(WaitInRealTime([] { return !IsWaiting() && !Shows("BLOCKER_LOADING"); })) << Texts();
      if (CanTap("OK")) Tap("OK");
    }
  }
}

// Each stage must show its own defenders and rewards, and no loading animation may be endless.
TEST_F(ZaphScreensTest, AfterRandomTapsEachStageShowsItsOwnData) {
  static const std::vector<std::string> targets{
      "The ogre's crew", "About", "Points", "Alliance", "Best heroes", "About the boss", "Close",    "Achievements",
      "Stages",          "Claim", "OK",     "Continue", "Battle",      "Back",           "The reef", "Home"};
  static constexpr const char* calls[] = {"getZaphAllianceStages", "getPlayerBossAchievement", "getStageMembersScores",
                                          "claimBossAchievement"};
  static constexpr Fault faults[] = {Fault::Refused, Fault::Fails, Fault::Broken, Fault::Garbled};
  ForEachLife(1, 50, [&](uint32_t seed) {
    std::mt19937 random(seed);
    for (int32_t tap = 0; tap < 400 && !HasFailure(); ++tap) {
      SCOPED_TRACE(tap);
      if (IsHome() ||
          !App->FramesUntil([] { return Shows("ZAPH_EVENT_HUB") || Shows("ZAPH_EVENT") || Shows("ZAPH_ACHIEVEMENTS"); },
                            100)) {
        ASSERT_TRUE(GoHome()) << Texts();
        ASSERT_TRUE(App->FramesUntil([] { return Crew() != nullptr; }));
        if (random() % 2) BeatThreeStages();
        The<ZaphEventFacade>()->OpenZaphHub();
      }
      if (random() % 20 == 0) {
        Server.InjectFault(std::string("/zaph/alliance/") + calls[random() % 4], faults[random() % 4]);
      }
      TapAnything(random, targets);
      App->Frames(int32_t(random() % 40));
      if (random() % 10 != 0) continue;
      ASSERT_TRUE(WaitInRealTime([] { return !IsWaiting(); })) << Texts();
      for (const auto* card : Engine::Scenes::FindAll<ZaphStageCardViewModel>()) {
        if (!card->IsShown()) continue;
        const auto& stages = Crew()->Stages;
        const auto stage =
            std::ranges::find_if(stages, [card](const auto& candidate) { return card->IsTarget(candidate); });
        if (stage == stages.end()) continue;  // belongs to the other event
        EXPECT_EQ(card->Title.Value(), (*stage)->Title);
        EXPECT_EQ(card->TotalPower, (*stage)->GetTotalPower());
        EXPECT_EQ(card->Locked, !(*stage)->IsUnlocked());
        EXPECT_FALSE(card->Rewards->empty());
      }
    }
    Server.ClearFaults();
  });
}

}  // namespace
}  // namespace Quib
