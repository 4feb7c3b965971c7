// The first tutorial without its screens: each moment ends as soon as it could begin. The player's items first come
// from recorded responses, then from the server.
#include <random>

#include "app/samples/game/TutorialRecording.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Goals/DailyGoalOrQuestInfo.h"
#include "source/Features/Goals/DailyGoalsAndQuestsService.h"
#include "source/Features/Goals/EventQuestServiceOnline.h"
#include "source/Features/Profile/PlayerProfileService.h"
#include "source/Features/Tutorial/ContextualTutorialQueueCommand.h"
#include "source/Features/Tutorial/Stage/TutorialManagerV2.h"
#include "source/Features/Tutorial/TutorialRecoveryFacade.h"
#include "source/Features/Tutorial/TutorialRequestManager.h"
#include "source/Features/Tutorial/TutorialServiceOnline.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Services/GlobalTimeService.h"
#include "tests/support/Newcomer.h"
#include "tests/support/RandomLives.h"
#include "tests/support/SilentEventApi.h"

namespace Quib {
namespace {

using Samples::Fault;
static constexpr const char* _end = "/tutorial/markAsComplete";

struct FirstHourTest : Newcomer {
  void Arrive() override {
    Newcomer::Arrive();
    TutorialManagerV2::Instance()->Owner().SetActive(false);
  }
  std::string Place() const {
    const auto& steps = Tutorial->AvailableSteps();
    return steps.empty() ? "none" : steps[0]->TutorialStep + " " + std::to_string(Tutorial->CurrentStepConfig());
  }
  bool BeginStep() {
    return App->FramesUntil([this] {
      const auto& steps = Tutorial->AvailableSteps();
      return !steps.empty() && Tutorial->StartStep(steps[0]);
    }) && App->FramesUntil([] { return !Locator().Resolve<TutorialRecoveryFacade>()->WaitingRecoveryModels(); });
  }
  void ChangeTo(const LoginData& login) {
    AccountSystem::Instance().SaveLogin(login, "", PlayerInfo(), false);
    Restart();
  }
  void PlayStep() {
    ASSERT_TRUE(BeginStep()) << Place();
    while (!Tutorial->AdvanceTutorial()) {}
  }
  void PlayTo(const std::string& place) {
    while (Place() != place && Place() != "none") {
      if (Tutorial->IsPlayingIntro() && Place() == "first_battle 0") break;
      PlayStep();
    }
    if (Shows("INTRO")) {
      Locator().Resolve<QuibStateManager>()->RequestStateChange(GameState::Home);
      ASSERT_TRUE(App->FramesUntil([] { return Shows("HOME"); }));
    }
    while (Place() != place && Place() != "none") PlayStep();
  }
};

TEST_F(FirstHourTest, TheTutorialsRewardsMatchTheRealAccount) {
  EXPECT_TRUE(Tutorial->IsPlayingIntro());
  EXPECT_EQ(Place(), "intro_1 0");
  PlayTo("first_battle 0");
  ASSERT_TRUE(BeginStep());
  EXPECT_FALSE(Tutorial->IsPlayingIntro());
  EXPECT_EQ(Goods(), "500 gold 15 gems 0 potions");
  EXPECT_NE(AccountSystem::Instance().Owner(), AccountSystem::Instance().OwnId());
  while (Place() != "first_battle 10") Tutorial->AdvanceTutorial();

  const auto stage = Locator().Resolve<CampaignBattleModeFacade>()->GetStageById("stage_pier");
  EXPECT_FALSE(stage->AlreadyBeatenStage());
  ModePlayer::Stage = "stage_pier";
  ASSERT_TRUE(Fight("campaign"));
  EXPECT_EQ(Goods(), "800 gold 20 gems 0 potions");
  EXPECT_TRUE(stage->AlreadyBeatenStage());
  EXPECT_EQ(Server.Count("/battle/finish"), 0);  // the battle was recorded, so the server isn't notified
  ASSERT_TRUE(Leave());
  while (!Tutorial->AdvanceTutorial()) {}

  PlayTo("first_level 0");
  EXPECT_EQ(Goods(), "800 gold 20 gems 0 potions");  // the test hasn't opened the crate
  ASSERT_TRUE(BeginStep());
  EXPECT_EQ(Goods(), "800 gold 20 gems 5 potions");  // from here on it is the player's real account
  EXPECT_EQ(AccountSystem::Instance().Owner(), AccountSystem::Instance().OwnId());
  while (!Tutorial->AdvanceTutorial()) {}
  EXPECT_TRUE(Tutorial->IsTutorialCompleted());
  EXPECT_TRUE(Shows("BLOCKER_LOADING"));  // while the account is loaded again
  EXPECT_TRUE(App->FramesUntil([this] { return HasServerCompletedTutorial() && !Shows("BLOCKER_LOADING"); }));
  EXPECT_EQ(Server.Count(_end), 1);
  EXPECT_NE(Client::QuibPlatformFacade::Instance().RequestQueueMode(), Client::ERequestQueueMode::Unrestricted);
}

TEST_F(FirstHourTest, TheFirstCrateIsInTheBank) {
  PlayTo("first_crate 0");
  ASSERT_TRUE(BeginStep());
  Tutorial->AdvanceTutorial();
  Morvent::UIManager::Instance().ChangeState("BANK_MANAGER_POPUP");
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Open"); }));
  Tap("Open");
  EXPECT_TRUE(App->FramesUntil([] { return Has("potion_small") == 5; }));
  EXPECT_EQ(Server.Count("/recipe/processOpenCrateRecipe"), 0);
}

// Without recorded responses the tutorial uses the real account from the beginning.
TEST_F(FirstHourTest, TheTutorialCanBePlayedWithoutRecordedResponses) {
  TutorialRequestManager::DisableOfflineTutorial = true;
  const Engine::Finally end([] { TutorialRequestManager::DisableOfflineTutorial = false; });
  Begin();
  PlayTo("first_battle 0");
  ASSERT_TRUE(BeginStep());
  EXPECT_EQ(Goods(), "800 gold 20 gems 5 potions");
  PlayTo("none");
  EXPECT_TRUE(App->FramesUntil([this] { return HasServerCompletedTutorial(); }));
}

// If the current step can't be resumed, a restart goes back to the last one that can.
TEST_F(FirstHourTest, ARestartContinuesTheTutorial) {
  PlayTo("intro_curtain 0");
  Begin();
  EXPECT_EQ(Place(), "intro_1 0");
  PlayTo("first_battle 0");
  ASSERT_TRUE(BeginStep());
  Tutorial->AdvanceTutorial();
  Begin();
  EXPECT_EQ(Place(), "first_battle 0");
  EXPECT_TRUE(Shows("HOME"));
  EXPECT_EQ(Goods(), "500 gold 15 gems 0 potions");
  PlayTo("first_crate 0");
  Begin();
  EXPECT_EQ(Goods(), "800 gold 20 gems 0 potions");
  PlayTo("first_level 0");
  Begin();
  EXPECT_EQ(Place(), "first_level 0");
  EXPECT_EQ(Goods(), "800 gold 20 gems 5 potions");
  Server.RunAsPlayer(
      [](Samples::ServerCall& call) { Samples::Take(call, "potion_small", 1); });  // as if it had been used
  Begin();
  EXPECT_EQ(Place(), "first_level 5");
}

TEST_F(FirstHourTest, AfterARestartTheStagesResetTimesAreLoaded) {
  PlayTo("first_crate 0");
  Begin();
  PlayTo("none");
  const auto stage = Locator().Resolve<CampaignBattleModeFacade>()->GetStageById("stage_pier");
  EXPECT_TRUE(App->FramesUntil([&] { return CampaignOf(*stage).NextResetTime > 0; }));
}

TEST_F(FirstHourTest, AnyEndOfTheRecordedStepsLoadsTheRealItems) {
  PlayTo("first_battle 0");
  ASSERT_TRUE(BeginStep());
  Tutorial->CompleteAllSubsteps();
  EXPECT_EQ(Place(), "first_crate 0");
  ASSERT_TRUE(BeginStep());
  EXPECT_EQ(Goods(), "800 gold 20 gems 0 potions");
  Tutorial->SkipStep(Tutorial->CurrentStepEntry());
  EXPECT_TRUE(Shows("BLOCKER"));
  Tutorial->StopSkipping();
  EXPECT_FALSE(Shows("BLOCKER"));
  EXPECT_EQ(Place(), "first_level 0");
  // Shared items and the player's own are loaded together; both are loaded again if responses overtake each other.
  const auto readByItself = [this] {
    EXPECT_TRUE(WaitForResponses());  // neither of the two calls is pending
    return Server.Count("/sharedmodel/listSharedModels") - Server.Count("/playermodel/listPlayerModels");
  };
  const int32_t before = readByItself();
  ASSERT_TRUE(BeginStep());
  EXPECT_EQ(Goods(), "800 gold 20 gems 5 potions");
  EXPECT_LE(readByItself(), before);
}

struct RecordedSteps : Kestrix::Analytics::SilentEventApi {
  std::vector<int64_t> Durations;
  void TrackCustomEvent(const std::string& name, const Kestrix::Analytics::Parameters& reported,
                        Kestrix::Analytics::EventPriority) override {
    if (name == "sys.fte_flow") Durations.push_back(reported.at("duration").ToInt());
  }
};

// Recorded responses set the game's clock to the time of the recording.
TEST_F(FirstHourTest, AStepsDurationIgnoresTheRecordedClock) {
  RecordedSteps received;
  Kestrix::Analytics::AnalyticsPackage::AnalyticsEventApi = &received;
  PlayTo("first_battle 0");
  ASSERT_TRUE(BeginStep());
  received.Durations.clear();
  Service<GlobalTimeService>()->ForceServerTime(1000);
  Tutorial->AdvanceTutorial();
  Service<GlobalTimeService>()->RemoveForcedServerTime();
  Tutorial->AdvanceTutorial();
  ASSERT_EQ(received.Durations.size(), 2u);
  for (const int64_t duration : received.Durations) EXPECT_TRUE(duration >= 0 && duration < 60'000) << duration;
}

TEST_F(FirstHourTest, AResumedStepsDurationStartsAtItsResumption) {
  PlayTo("first_level 0");
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Take(call, "potion_small", 1); });
  Begin();
  ASSERT_TRUE(BeginStep());
  ASSERT_EQ(Place(), "first_level 5");
  RecordedSteps received;
  Kestrix::Analytics::AnalyticsPackage::AnalyticsEventApi = &received;
  Tutorial->AdvanceTutorial();
  ASSERT_EQ(received.Durations.size(), 1u);
  EXPECT_TRUE(received.Durations[0] >= 0 && received.Durations[0] < 60'000) << received.Durations[0];
}

TEST_F(FirstHourTest, AJumpMarksTheStepsBetweenAsDone) {
  ASSERT_TRUE(BeginStep());
  EXPECT_FALSE(Tutorial->AdvanceTutorial("nowhere"));
  EXPECT_TRUE(Tutorial->AdvanceTutorial("intro_curtain"));
  EXPECT_EQ(Tutorial->CurrentStepEntry()->TutorialStep, "intro_curtain");
  const auto service = Service<TutorialServiceOnline>();
  std::string done;
  for (const auto& step : Tutorial->GetOnRailsSequentialSteps())
    done += service->IsStepCompleted(*step) ? "yes " : "no ";
  EXPECT_EQ(done, "yes yes no no no no ");
  EXPECT_TRUE(Tutorial->AdvanceTutorial());
  EXPECT_EQ(Place(), "first_battle 0");
}

// ---- The way to the real account

struct FirstHourEndTest : FirstHourTest, testing::WithParamInterface<Fault> {
  static std::string NameOf(const testing::TestParamInfo<Fault>& info) { return Engine::EnumName(info.param); }
};

TEST_P(FirstHourEndTest, ThePlayerNeverLosesItemsAtTheEnd) {
  PlayTo("first_crate 0");
  ASSERT_TRUE(BeginStep());
  Server.InjectFault("/playermodel/listPlayerModels", GetParam(), 2);
  Server.InjectFault("/campaign/v2/getUpdatedCampaignInfoList", GetParam());
  while (!Tutorial->AdvanceTutorial()) {}
  ASSERT_TRUE(BeginStep());
  EXPECT_EQ(Has("gold"), 800);
  EXPECT_TRUE(App->FramesUntil([] { return Has("potion_small") == 5; }, 5000));
}

TEST_P(FirstHourEndTest, TheEndIsReportedEvenIfTheFirstCallFails) {
  Server.InjectFault(_end, GetParam(), 100);
  PlayTo("none");
  EXPECT_TRUE(Tutorial->IsTutorialCompleted());
  App->FramesUntil([this] { return Server.Count(_end) > 0; });
  App.reset();
  Server.ClearFaults();
  const bool isKnown = HasServerCompletedTutorial();  // only the response was lost
  Begin();
  EXPECT_TRUE(Shows("HOME"));
  EXPECT_EQ(Place(), "none");
  EXPECT_TRUE(isKnown || App->FramesUntil([this] { return HasServerCompletedTutorial(); }));
}
INSTANTIATE_TEST_SUITE_P(Calls, FirstHourEndTest, testing::ValuesIn(Engine::EnumValues<Fault>()),
                         &FirstHourEndTest::NameOf);

TEST_F(FirstHourTest, ATutorialFinishedOnAnotherDeviceIsNotRepeated) {
  PlayTo("none");
  ASSERT_TRUE(App->FramesUntil([this] { return HasServerCompletedTutorial(); }));
  ForgetTutorial();
  Begin();
  EXPECT_TRUE(Shows("HOME"));
  EXPECT_TRUE(Tutorial->IsTutorialCompleted());
  EXPECT_FALSE(Locator().Resolve<QueueService>()->QueueContainsCommand<ContextualTutorialQueueCommand>());
  EXPECT_TRUE(Service<TutorialServiceOnline>()->GetGroupsController()->HasCompletedOnRails());
}

TEST_F(FirstHourTest, AnotherNewPlayerOnTheDeviceGetsTheTutorial) {
  PlayTo("none");
  ASSERT_TRUE(App->FramesUntil([this] { return HasServerCompletedTutorial(); }));
  const LoginData robin = AccountSystem::Instance().AccountData.value();
  const auto ann = Server.World()->Register("ann");
  Server.World()->Players.at("ann").Of<Samples::Inventory>().Items = NewcomersItems();
  ChangeTo({ann.Id, ann.Login, ann.Password});
  EXPECT_EQ(Place(), "intro_1 0");
  EXPECT_EQ(Server.Count(_end), 1);  // the server isn't told that she has finished the tutorial
  ChangeTo(robin);
  EXPECT_TRUE(Shows("HOME"));
  EXPECT_TRUE(Tutorial->IsTutorialCompleted());
}

// ---- Tutorials for later features

TEST_F(FirstHourTest, AFeaturesTutorialIsShownOnceWhenItUnlocks) {
  PlayTo("none");
  ASSERT_TRUE(GoHome());
  EXPECT_EQ(Place(), "none");
  const auto open = [] {
    InventoryItemsMessage message;
    message.Items.push_back(std::make_shared<PlayerItem>("gadgets", "gadgets", EPlayerItemType::GadgetsUnlocker, 1));
    Service<FeatureItemService>()->UpdatePlayerFeatures(message);
  };
  open();
  ASSERT_TRUE(App->FramesUntil([this] { return Place() == "gadgets 0"; }));
  WaitForResponses();
  const int32_t requestCount = Server.Count("/campaign/v2/listCoreCampaigns");
  Play(2);
  WaitForResponses();
  EXPECT_LE(Server.Count("/campaign/v2/listCoreCampaigns"), requestCount + 1)
      << "only the start of the tutorial may cause another request";
  ASSERT_TRUE(BeginStep());
  EXPECT_FALSE(Tutorial->IsTutorialCompleted());
  EXPECT_TRUE(Tutorial->OnRailsTutorialCompleted());
  EXPECT_TRUE(Tutorial->AdvanceTutorial());
  EXPECT_TRUE(Tutorial->IsTutorialCompleted());
  Begin();
  const LoginData robin = AccountSystem::Instance().AccountData.value();
  const auto ann = Server.World()->Register("ann");
  for (int32_t visit = 0; visit < 3; ++visit) {
    ASSERT_TRUE(GoHome());
    open();
    App->Frames(50);
    EXPECT_EQ(Place(), "none") << "after " << visit << " visits of another player";
    ChangeTo({ann.Id, ann.Login, ann.Password});
    ChangeTo(robin);
  }
}

// ---- The first day

TEST_F(FirstHourTest, TheTutorialsVictoryCountsOnceAndItsTeamIsKept) {
  PlayTo("none");
  ASSERT_TRUE(GoHome());
  const auto goals = Service<DailyGoalsAndQuestsService>();
  bool isRead = false;
  const auto end = [&] { isRead = true; };
  goals->LoadQuestsIfNotLoadingYet(0, end, end);
  ASSERT_TRUE(App->FramesUntil([&] { return isRead; }));
  const auto season = Service<EventQuestServiceOnline>()->GetQuestsCached(false);
  EXPECT_FALSE(goals->CachedDailyGoals.empty() || season.empty());
  std::map<std::string, int64_t> counted{
      {"goal_battles", 1}, {"harvest_battles", 1}, {"harvest_stars", 3}, {"quest_stars", 3}};
  for (const auto& quests : {goals->CachedDailyGoals, goals->CachedQuests, season}) {
    for (const auto& quest : quests) {
      EXPECT_EQ(quest->CurrentProgress, counted[quest->UniqueId.substr(0, quest->UniqueId.find('@'))])
          << quest->UniqueId;
      EXPECT_EQ(quest->State, EGoalQuestState::Available) << quest->UniqueId;
    }
  }
  std::optional<PlayerProfileData> profile;
  Service<PlayerProfileService>()->GetPlayerProfileData([&](const auto& reported) { profile = reported; }, {});
  ASSERT_TRUE(App->FramesUntil([&] { return profile.has_value(); }));
  EXPECT_EQ(profile->LatestPvpTeam->size(), 3u);
  EXPECT_EQ(profile->CollectionCount, 3);
  EXPECT_EQ(profile->CompletedQuests, "-");
}

// ---- Random actions

// The player leaves, returns, skips and jumps, with an unreliable connection. At the end the tutorial must have ended
// once, and the player must have the items of the real account.
TEST_F(FirstHourTest, AfterRandomActionsTheTutorialEndsAtHome) {
  static constexpr const char* calls[] = {_end,
                                          "/playermodel/listPlayerModels",
                                          "/sharedmodel/listSharedModels",
                                          "/quests2/get",
                                          "/energy/listGame",
                                          "/campaign/v2/getUpdatedCampaignInfoList"};
  ForEachLife(1, 100, [this](uint32_t seed) {
    std::mt19937 random(seed);
    const auto draw = [&](uint32_t count) { return random() % count; };
    std::string story;
    ForgetTutorial();
    Server.RunAsPlayer(&Samples::BecomeNewcomer);
    Begin();
    for (int32_t turn = 0; turn < 200 && Place() != "none"; ++turn) {
      story += Place() + (Tutorial->HasActiveStep() ? "! " : " ");
      if (Shows("INTRO") && !Tutorial->IsPlayingIntro()) {
        Locator().Resolve<QuibStateManager>()->RequestStateChange(GameState::Home);
        ASSERT_TRUE(App->FramesUntil([] { return Shows("HOME"); })) << story;
      }
      switch (draw(12)) {
        case 0:
          Begin();
          break;
        case 1:
          Tutorial->CompleteAllSubsteps();
          break;
        case 2:
          Reset();
          App->FramesUntil([] { return !Shows("INTRO") && !Shows("HOME"); });
          Arrive();
          break;
        case 3: {
          const auto steps = Tutorial->GetOnRailsSequentialSteps();
          Tutorial->AdvanceTutorial(steps[draw(uint32_t(steps.size()))]->TutorialStep);
          break;
        }
        case 4:
          Server.InjectFault(calls[draw(std::size(calls))], Fault(draw(6)), int32_t(1 + draw(3)));
          break;
        case 5:
          App->Frames(int32_t(draw(50)));
          break;
        default:
          if (!Tutorial->HasActiveStep()) {
            ASSERT_TRUE(BeginStep()) << story;
          } else {
            Tutorial->AdvanceTutorial();
          }
      }
    }
    EXPECT_TRUE(Tutorial->IsTutorialCompleted()) << story;
    App->Frames(int32_t(draw(50)));
    Server.ClearFaults();
    const auto hasOwnItems = [] { return Goods() == "800 gold 20 gems 5 potions"; };
    EXPECT_TRUE(App->FramesUntil(hasOwnItems, 5000)) << story << Goods();
    Begin();  // this start reports it to the server at the latest
    EXPECT_TRUE(App->FramesUntil([this] { return HasServerCompletedTutorial(); }, 5000)) << story;
    EXPECT_TRUE(hasOwnItems());
  });
}

}  // namespace
}  // namespace Quib
