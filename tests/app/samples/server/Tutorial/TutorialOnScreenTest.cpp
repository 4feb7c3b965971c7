// The first tutorial, by taps on whatever it highlights.
#include <random>
#include <set>

#include "app/samples/server/Campaigns.h"
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Crates.h"
#include "app/samples/server/Inventory.h"
#include "engine/device/Bridge.h"
#include "engine/ui/Hits.h"
#include "protocol/game_models.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "source/Features/Home/Town/HomeScreenCharacterInteraction.h"
#include "source/Features/Leaderboards/LeaderboardServiceOnline.h"
#include "source/Features/Start/Loading/LoadingAnimationViewModel.h"
#include "source/Features/Tutorial/Intro/IntroTutorialActions.h"
#include "source/Features/Tutorial/Stage/TutorialManagerV2.h"
#include "source/Features/Tutorial/TutorialServiceOnline.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/Newcomer.h"
#include "tests/support/RandomLives.h"
#include "tests/support/RandomTaps.h"
#include "tests/support/SilentEventApi.h"

namespace Quib {
namespace {

struct TutorialOnScreenTest : Newcomer {};

// ---- From the first picture to the end of the tutorial

struct Route {
  const char* Name;
  int32_t Width, Height;
  bool Skips;
};
struct FirstHourByTapsTest : Newcomer, testing::WithParamInterface<Route> {
  static std::string NameOf(const testing::TestParamInfo<Route>& info) { return info.param.Name; }
  void SetUp() override {
    Width = GetParam().Width;
    Height = GetParam().Height;
    Newcomer::SetUp();
  }
};

TEST_P(FirstHourByTapsTest, TheTutorialCanBeFinishedByFollowingIt) {
  if (GetParam().Skips) {
    ASSERT_TRUE(App->FramesUntil([] { return CanTap("Skip"); }));
    Tap("Skip");
  }
  ASSERT_TRUE(PlayTo("none")) << Story;
  EXPECT_TRUE(App->FramesUntil([this] { return HasServerCompletedTutorial() && IsHome(); }));
  EXPECT_EQ(Goods(), GoodsAtServer());
  EXPECT_EQ(Level("chief"), 5);
  const auto areInTown = [] { return Engine::Scenes::FindAll<HomeScreenCharacterInteraction>().size() == 3; };
  EXPECT_TRUE(App->FramesUntil(areInTown)) << "the player's heroes must be in the town";
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("Leagues"); })) << Texts();
  Tap("Heroes");
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("My heroes"); }));
}
INSTANTIATE_TEST_SUITE_P(Routes, FirstHourByTapsTest,
                         testing::Values(Route{"PlayedWide", 1280, 720, false}, Route{"SkippedWide", 1280, 720, true},
                                         Route{"PlayedNarrow", 1024, 768, false},
                                         Route{"SkippedLong", 1600, 720, true}),
                         &FirstHourByTapsTest::NameOf);

TEST_F(TutorialOnScreenTest, TheLoadingAnimationEndsWhenTheIntroStarts) {
  EXPECT_TRUE(Shows("INTRO") && LoadingAnimationViewModel::IsThere());
  EXPECT_TRUE(App->FramesUntil([] { return !LoadingAnimationViewModel::IsThere(); }, 50));
}

// The tutorial is loaded before the loading animation ends, but must stay below its picture.
TEST_F(TutorialOnScreenTest, AResumedTutorialSpeaksAfterTheLoadingAnimation) {
  ASSERT_TRUE(PlayTo("first_battle 1")) << Story;
  Reset();
  ASSERT_TRUE(App->FramesUntil([] { return Shows("HOME") && Shows("LOADING_INTRO"); }));
  ASSERT_TRUE(App->FramesUntil([] { return !Shows("LOADING_INTRO"); }));
  EXPECT_EQ(Engine::GraphicsAt({640, 360}).at(1).Object->Name, "People");  // only the flash is above them
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("Welcome! Someone has taken our pier. Let's win it back!"); }));
}

TEST_F(TutorialOnScreenTest, TheFirstBattlesLoadingTimeAndFightersAreTracked) {
  Kestrix::Analytics::RecordingEventApi events;
  Kestrix::Analytics::AnalyticsPackage::AnalyticsEventApi = events;
  ASSERT_TRUE(PlayTo("first_crate 2")) << Story;
  for (const char* reported : {R"("load_battle")", R"("attacker_char_3_id":"wall")", R"("defender_char_1_id":"ash")"}) {
    EXPECT_NE(events.Tracked.find(reported), std::string::npos) << reported;
  }
}

// ---- An unreliable connection at the end of the recorded part

struct UnreliableConnectionTest : Newcomer, testing::WithParamInterface<Samples::Fault> {
  static std::string NameOf(const testing::TestParamInfo<Samples::Fault>& info) { return Engine::EnumName(info.param); }
};

TEST_P(UnreliableConnectionTest, TheTutorialEndsWithAllItemsDespiteErrors) {
  ASSERT_TRUE(PlayTo("first_crate 2")) << Story;
  for (const char* call : {"/playermodel/listPlayerModels", "/quests2/get", "/tutorial/markAsComplete"}) {
    Server.InjectFault(call, GetParam(), 2);
  }
  ASSERT_TRUE(PlayTo("none")) << Story;
  EXPECT_TRUE(App->FramesUntil([] { return IsHome(); }));
  EXPECT_TRUE(App->FramesUntil([this] { return Goods() == GoodsAtServer(); }, 5000)) << Goods();
}
INSTANTIATE_TEST_SUITE_P(Calls, UnreliableConnectionTest, testing::ValuesIn(Engine::EnumValues<Samples::Fault>()),
                         &UnreliableConnectionTest::NameOf);

TEST_F(TutorialOnScreenTest, ALoginExpiringDuringALevelUpRepeatsTheStep) {
  ASSERT_TRUE(PlayTo("first_level 3")) << Story;
  Server.EndLogins();
  Server.InjectFault("/authentication/", Samples::Fault::Fails, 1000);
  ASSERT_TRUE(PlayTo("first_level 4")) << Story;
  ASSERT_TRUE(App->FramesUntil([] { return Shows("ERROR"); }));
  Server.ClearFaults();
  ASSERT_TRUE(PlayTo("none")) << Story;
  EXPECT_EQ(Level("chief"), 5) << Story;
}

// A connection may mix up responses: an empty one for another call looks as if there were no content.
TEST_F(TutorialOnScreenTest, EmptyResponsesAreRequestedAgain) {
  std::set<std::string> empty{"/feature/list", "/campaign/v2/listCoreCampaigns"};
  Server.Content().Through([this, &empty](const auto& request, const auto& page) {
    const auto world = Server.World();  // the lock admits one call at a time
    LoopbackServer::Page response = page(request);
    if (empty.erase(request.Target) > 0) response = {"", 204};
    response.Headers.push_back("X-Server-Time: " + std::to_string(Server.Time()));
    return response;
  });
  Begin();
  EXPECT_TRUE(PlayTo("none")) << Story;
  EXPECT_TRUE(empty.empty());
  App.reset();  // the game must end before `empty` is destroyed, because the server uses it
}

TEST_F(TutorialOnScreenTest, TheFirstBattleStartsWithoutAnyCampaign) {
  constexpr auto reason = Client::TECustomErrorType::ERROR_CORE_CAMPAIGN_CONTROLLER_INVALID_REFERENCE;
  Server.Refuse("/campaign/v2/listCoreCampaigns", reason, 1'000'000);
  {
    const auto world = Server.World();
    auto& catalogue = world->Of<Samples::Catalogue>();
    catalogue.Models.BattleModesListResponse->BattleModesList = {};
    catalogue.Publish();
  }
  Begin();
  EXPECT_TRUE(PlayTo("first_battle 11")) << Story;
}

// ---- Impatient players

TEST_F(TutorialOnScreenTest, ATapOnlyClosesVisibleTexts) {
  ASSERT_TRUE(PlayTo("first_level 5")) << Story;  // home is still loading
  EXPECT_TRUE(App->FramesUntil(
      [] {
        if (CanRead("The town is yours! And in battle, hold a skill to read what it does.")) return true;
        TutorialManagerV2::Instance()->OverlayRequestAdvance();
        return false;
      },
      1000));
  ASSERT_TRUE(PlayTo("none")) << Story;
}

TEST_F(TutorialOnScreenTest, SkippingTheIntroAtTheEndOfAnActLeadsHome) {
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Skip"); }));
  auto* intro = Engine::Scenes::FindAll<IntroTutorialActions>().at(0);
  intro->OnSkipTapped();
  intro->AdvanceStep();  // as the animation of the act does
  EXPECT_TRUE(PlayTo("first_battle 1", 1000)) << Story << Texts();
}

// Otherwise nobody would be visible during the first text at home. But the player must not wait endlessly for a missing
// picture.
TEST_F(TutorialOnScreenTest, TheCurtainWaitsBrieflyForTheFirstSpeaker) {
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Skip"); }));
  ContentStallSeconds = 60;
  Server.DelayResponses("/bundles/", 60'000);
  Tap("Skip");
  Wait(5);
  EXPECT_FALSE(Shows("HOME"));
  Wait(5);
  EXPECT_TRUE(Shows("HOME"));
  Server.DelayResponses("/bundles/", 0);
}

// For the server the tutorial has ended before its last text is shown.
TEST_F(TutorialOnScreenTest, PopupsCausedByTheTutorialOpenAfterIt) {
  ASSERT_TRUE(PlayTo("first_crate 0")) << Story;
  Server.RunAsPlayer([](Samples::ServerCall& call) {
    Samples::Give(call, "account_xp", 100);
    Samples::GiveCrate(call, "crate_wood");
  });
  ASSERT_TRUE(PlayTo("none")) << Story << Texts();
  ASSERT_TRUE(App->FramesUntil([] { return Shows("CRATES_POPUP") && CanTap("Close"); })) << "a crate" << Texts();
  Tap("Close");
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("Level up!"); })) << "a level" << Texts();
}

struct NewCrateTest : Newcomer, testing::WithParamInterface<bool> {};

TEST_P(NewCrateTest, ANewCrateOpensWhereTheTutorialExpectsIt) {
  ASSERT_TRUE(PlayTo("first_crate 0")) << Story;
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::GiveCrate(call, "crate_wood"); });
  ASSERT_TRUE(PlayTo("first_level 0")) << Story;
  auto& moments = const_cast<TutorialStepEntry&>(*Tutorial->AvailableSteps().at(0)).StepData.Configurations;
  if (GetParam()) moments.push_back(moments.back());
  moments.back().UIState = "CRATES_POPUP";
  moments.back().ForcedUIState = false;
  EXPECT_TRUE(PlayTo("none")) << Story << Texts();
}
INSTANTIATE_TEST_SUITE_P(AfterWordsAtHome, NewCrateTest, testing::Bool());

struct ExplainedPopup {
  EStepAdditionalAction Action;
  const char* Popup;
};
struct ExplainedPopupTest : Newcomer, testing::WithParamInterface<ExplainedPopup> {
  static std::string NameOf(const testing::TestParamInfo<ExplainedPopup>& info) {
    return Engine::EnumName(info.param.Action);
  }
  void PlayToExplained() {
    ASSERT_TRUE(PlayTo("first_crate 3")) << Story;
    Server.RunAsPlayer([](Samples::ServerCall& call) {
      Samples::Give(call, "account_xp", 300);
      for (const char* pieces : {"piece_ember", "piece_gale"}) Samples::Give(call, pieces, 10);
    });
    auto& step = const_cast<TutorialStepEntry&>(*Tutorial->GetOnRailsSequentialSteps().back());
    auto& moments = step.StepData.Configurations;
    moments.insert(moments.end() - 1, {.UIState = GetParam().Popup,
                                       .AdditionalAction = GetParam().Action,
                                       .StepBehaviour = EStepBehaviour::TapBasedAdvanceStep,
                                       .OverlayType = ETutorialOverlayType::OverlayGrey});
    ASSERT_TRUE(PlayTo("first_level 5")) << Story;
  }
};

TEST_P(ExplainedPopupTest, ASecondExplainedPopupCanBeClosed) {
  const auto comes = [] { return CanSee(GetParam().Popup); };
  ASSERT_NO_FATAL_FAILURE(PlayToExplained());
  ASSERT_TRUE(App->FramesUntil([]() -> bool { return TutorialManagerV2::Instance()->WaitsForTap; })) << Texts();
  EXPECT_FALSE(comes()) << "the explanation must cover the popup";
  Morvent::UIManager::Instance().DisableLayer(1);
  TutorialManagerV2::Instance()->AdvanceTutorial();
  ASSERT_TRUE(App->FramesUntil(comes, 500)) << Texts();
  Morvent::UIManager::Instance().DisableLayer(1);
  EXPECT_TRUE(App->FramesUntil(
      [] { return CanRead("The town is yours! And in battle, hold a skill to read what it does."); }, 500))
      << Texts();
}

TEST_P(ExplainedPopupTest, ACratePopupBeforeTheExplainedOneCanBeClosed) {
  ASSERT_TRUE(PlayTo("first_crate 0")) << Story;
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::GiveCrate(call, "crate_wood"); });
  ASSERT_NO_FATAL_FAILURE(PlayToExplained());
  ASSERT_TRUE(App->FramesUntil([] { return Shows("CRATES_POPUP") && CanTap("Close"); })) << Texts();
  Tap("Close");
  EXPECT_TRUE(App->FramesUntil([]() -> bool { return TutorialManagerV2::Instance()->WaitsForTap; }, 500)) << Texts();
}
INSTANTIATE_TEST_SUITE_P(Actions, ExplainedPopupTest,
                         testing::Values(ExplainedPopup{EStepAdditionalAction::EnableManualClaim, "MANUAL_CLAIM"},
                                         ExplainedPopup{EStepAdditionalAction::EnableLevelUp, "LEVEL_UP_POPUP"}),
                         &ExplainedPopupTest::NameOf);

TEST_F(TutorialOnScreenTest, APopupOverTheTutorialsNextScreenCanBeClosed) {
  ASSERT_TRUE(PlayTo("first_crate 3")) << Story;
  auto& moments = const_cast<TutorialStepEntry&>(*Tutorial->GetOnRailsSequentialSteps().back()).StepData.Configurations;
  moments.assign(2, {.ForcedUIState = true,
                     .StepBehaviour = EStepBehaviour::TapBasedAdvanceStep,
                     .OverlayType = ETutorialOverlayType::OverlayGrey});
  moments[0].UIState = "BANK_MANAGER_POPUP";
  moments[1].UIState = "COLLECTION";
  ASSERT_TRUE(PlayTo("first_level 1")) << Story;
  ASSERT_TRUE(App->FramesUntil([] { return Shows("BANK_MANAGER_POPUP") && CanTap("Close"); }, 500)) << Texts();
  Tap("Close");
  EXPECT_TRUE(PlayTo("none", 500)) << Story << Texts();
}

struct EndScreenTextTest : Newcomer, testing::WithParamInterface<const char*> {
  static std::string NameOf(const testing::TestParamInfo<const char*>& info) { return info.param; }
};

TEST_P(EndScreenTextTest, ATextOnTheEndScreenDoesNotBlockThePlayer) {
  ASSERT_TRUE(PlayTo("first_battle 10")) << Story;
  auto& moments = const_cast<TutorialStepEntry&>(*Tutorial->AvailableSteps().at(0)).StepData.Configurations;
  moments.at(11) = {.UIState = "END_MATCH_CAMPAIGN",
                    .StepBehaviour = EStepBehaviour::TapBasedAdvanceStep,
                    .OverlayType = ETutorialOverlayType::OverlayGrey};
  moments.at(12).UIState = GetParam();
  moments.at(12).ForcedUIState = true;
  ASSERT_TRUE(PlayTo("first_battle 12")) << Story;
  Wait(3);
  ASSERT_TRUE(LeaveBattle()) << Texts();
  EXPECT_TRUE(App->FramesUntil([]() -> bool { return TutorialManagerV2::Instance()->WaitsForTap; })) << Texts();
  EXPECT_TRUE(Shows(GetParam())) << "the next screen must open: " << Texts();
  EXPECT_TRUE(PlayTo("none")) << Story << Texts();
}
INSTANTIATE_TEST_SUITE_P(NextWords, EndScreenTextTest, testing::Values("HOME", "COLLECTION"),
                         &EndScreenTextTest::NameOf);

struct Missing {
  const char* Name;
  size_t Moment;  // 0: the step hasn't begun yet
  TutorialStepConfig Waits;
};
struct MissingInFirstHourTest : Newcomer, testing::WithParamInterface<Missing> {
  static std::string NameOf(const testing::TestParamInfo<Missing>& info) { return info.param.Name; }
};

TEST_P(MissingInFirstHourTest, StepsThatWaitForSomethingMissingAreSkipped) {
  ASSERT_TRUE(PlayTo("first_crate 3")) << Story;
  auto& step = const_cast<TutorialStepEntry&>(*Tutorial->GetOnRailsSequentialSteps().back());
  step.StepData.Configurations.at(GetParam().Moment) = GetParam().Waits;
  EXPECT_TRUE(PlayTo("none")) << Story << Texts();
}
static const TutorialStepConfig _newLevel{.UIState = "LEVEL_UP_POPUP",
                                          .AdditionalAction = EStepAdditionalAction::EnableLevelUp};
INSTANTIATE_TEST_SUITE_P(
    All, MissingInFirstHourTest,
    testing::Values(Missing{"ALevelFirst", 0, _newLevel}, Missing{"ALevelLast", 5, _newLevel},
                    Missing{"AButtonFirst",
                            0,
                            {.UIState = "HOME",
                             .Markers = {{"nobodys_button", {ETutorialMarkerBehaviour::AdvanceTutorial}}}}},
                    Missing{"AScreenFirst", 0, {.UIState = "LATER_SCREEN"}},
                    Missing{"AScreenLast", 5, {.UIState = "LATER_SCREEN", .ForcedUIState = true}}),
    &MissingInFirstHourTest::NameOf);

TEST_F(TutorialOnScreenTest, WaitingForAMissingLevelEndsEvenAfterACrate) {
  ASSERT_TRUE(PlayTo("first_crate 0")) << Story;
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::GiveCrate(call, "crate_wood"); });
  ASSERT_TRUE(PlayTo("first_crate 3")) << Story;
  const_cast<TutorialStepEntry&>(*Tutorial->GetOnRailsSequentialSteps().back()).StepData.Configurations.at(5) =
      _newLevel;
  ASSERT_TRUE(PlayTo("first_level 5")) << Story;
  ASSERT_TRUE(App->FramesUntil([] { return Shows("CRATES_POPUP") && CanTap("Close"); })) << Texts();
  Tap("Close");
  EXPECT_TRUE(PlayTo("none", 3000)) << Story << Texts();
}

struct NoWayToLevelUpTest : TutorialOnScreenTest {
  void SetUp() override {
    Server.AlterResponses([](Client::TBase& record) {
      auto* models = dynamic_cast<Client::TListModelsResponse*>(&record);
      if (!models) return;
      for (auto& character : models->CharacterListResponse->CharacterList) character.ExperienceReference = "";
    });
    TutorialOnScreenTest::SetUp();
  }
};
TEST_F(NoWayToLevelUpTest, AnImpossibleStepIsSkippedOnceAllDataIsLoaded) {
  ASSERT_TRUE(PlayTo("first_level 3")) << Story;
  EngineRequestExecutor::TransferTimeoutSeconds = 60;
  Server.DelayResponses("/", 60'000);
  The<InventoryFacade>()->UpdatePlayerModels({});
  Wait(10);
  EXPECT_EQ(Place(), "first_level 3");
  Server.DelayResponses("/", 0);
  ASSERT_TRUE(PlayTo("none", 1000)) << Story << Texts();
  EXPECT_TRUE(App->FramesUntil([this] { return HasServerCompletedTutorial(); }));
  EXPECT_EQ(Level("chief"), 1);
  EXPECT_TRUE(GoHome() || (PressBackKey(), GoHome())) << Texts();
  Tap("Heroes");
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("My heroes"); }));
}

// A server may have lost the player's progress in the tutorial: a hero at the highest level has no button for the next
// one.
TEST_F(TutorialOnScreenTest, AMissingButtonIsGivenUpOnceAllDataIsLoaded) {
  constexpr int32_t maximum = 8;
  Server.Player().Of<Samples::Inventory>()->Items.PlayerCharacterListResponse->PlayerCharacterList.at(0).Level =
      maximum;
  ASSERT_TRUE(PlayTo("first_level 2")) << Story;
  ASSERT_TRUE(App->FramesUntil([] { return Shows("COLLECTION_STATS"); }));
  const auto wait = [this](int32_t frames) {  // so short that the game sends no regular requests
    App->FramesUntil([] { return false; }, frames, 0.001f);
  };
  wait(1700);
  Server.DelayResponses("/", 60'000);
  The<InventoryFacade>()->UpdatePlayerModels({});
  App->Frames(5);
  Server.DelayResponses("/", 0);
  WaitForResponses();
  wait(200);
  App->Frames(1000, 0);  // as on a busy machine
  EXPECT_EQ(Place(), "first_level 2");
  wait(200);
  EXPECT_EQ(Place(), "none");
  EXPECT_TRUE(GoHome()) << Texts();
  Tap("Heroes");
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("My heroes"); }));
}

TEST_F(TutorialOnScreenTest, AStepSkippedAtTheBankContinuesAtHome) {
  ASSERT_TRUE(PlayTo("first_crate 1")) << Story;
  TutorialManagerV2::CompleteAllSubsteps();
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Close"); })) << Texts();
  Tap("Close");
  EXPECT_TRUE(PlayTo("first_level 1")) << Story << Texts();
}

// The tutorial's reward is requested after the calls whose responses are still pending.
TEST_F(TutorialOnScreenTest, TheFirstCrateCanBeOpenedEvenIfItLoadsLate) {
  static constexpr const char* call = "/leaderboards/getPlayerPosition";  // sent by the home screen as soon as it opens
  ASSERT_TRUE(PlayTo("first_battle 12")) << Story;
  EngineRequestExecutor::TransferTimeoutSeconds = 60;
  Server.DelayResponses(call, 60'000);
  const int32_t requestCount = Server.Count(call);
  ASSERT_TRUE(App->FramesUntil([&] { return Server.Count(call) > requestCount; }));
  Samples::TutorialHand hand;
  for (int32_t frame = 0; frame < 1000 && !Shows("BANK_MANAGER_POPUP"); ++frame) {
    hand.PlayFrame();
    App->Frame();
  }
  App->Frames(50);
  EXPECT_TRUE(Service<InventoryService>()->GetItemsByType(EPlayerItemType::Crate).empty());
  Server.DelayResponses(call, 0);
  EXPECT_TRUE(PlayTo("first_crate 2", 1000)) << Story << Texts();
}

TEST_F(TutorialOnScreenTest, TheFirstCratesContentsAreShownHoweverSlowItOpens) {
  ASSERT_TRUE(PlayTo("first_crate 1")) << Story;
  EngineRequestExecutor::TransferTimeoutSeconds = 60;
  Server.DelayResponses("/", 60'000);
  Service<LeaderboardServiceOnline>()->GetMyLeague("", {}, {});
  Samples::TutorialHand hand;
  for (int32_t frame = 0; frame < 2500; ++frame) {
    hand.PlayFrame();
    App->Frame();
  }
  EXPECT_EQ(Place(), "first_crate 2");
  Server.DelayResponses("/", 0);
  EXPECT_TRUE(PlayTo("first_crate 3", 1000)) << Story << Texts();
}

// The wheel has no buttons before it is loaded.
TEST_F(TutorialOnScreenTest, TheTutorialWaitsForASlowWheel) {
  ASSERT_TRUE(PlayTo("first_level 0")) << Story;
  auto& step = const_cast<TutorialStepEntry&>(*Tutorial->AvailableSteps().at(0));
  TutorialStepConfig& moment = step.StepData.Configurations.at(1);
  moment.UIState = "GACHA";
  moment.ForcedUIState = true;
  moment.ArrowReferenceMarker = moment.Markers.at(0).Marker = "GACHA_SPIN_BUTTON_0";
  ASSERT_TRUE(PlayTo("first_level 1")) << Story;
  ContentStallSeconds = 60;
  Server.DelayResponses("/bundles/", 60'000);
  Wait(60);
  EXPECT_EQ(Place(), "first_level 1");
  Server.DelayResponses("/bundles/", 0);
  EXPECT_TRUE(PlayTo("first_level 2", 1000)) << Story << Texts();
}

// The tutorial's content comes from the server, which may refer to a message that only a later version of the game
// sends.
TEST_F(TutorialOnScreenTest, AStepThatWaitsForAnUnknownMessageIsSkipped) {
  const auto wait = [this](const char* name, bool canBeTapped) {
    const auto steps = Tutorial->GetOnRailsSequentialSteps();
    const auto step = std::ranges::find(steps, name, &TutorialStepEntry::TutorialStep);
    auto& moment = const_cast<TutorialStepEntry&>(**step).StepData.Configurations.at(1);
    moment.StepBehaviour = EStepBehaviour::MessageBasedAdvanceStep;
    moment.MessageType = "LaterMessage";
    if (!canBeTapped) moment.Markers.clear();
  };
  wait("first_crate", true);
  wait("first_level", false);
  ASSERT_TRUE(PlayTo("none")) << Story;
  EXPECT_NE(Story.find("first_crate 2"), std::string::npos);
  EXPECT_EQ(Story.find("first_level 1"), std::string::npos);
  EXPECT_TRUE(std::ranges::any_of(Engine::Log::Lines(), [](const Engine::LogLine& line) {
    return line.Text == "The tutorial skips first_level: it waits for the message LaterMessage, which is never sent.";
  }));
  EXPECT_TRUE(App->FramesUntil([this] { return HasServerCompletedTutorial() && Goods() == GoodsAtServer(); }, 5000));
}

// Nothing at home shows the player where it continues.
TEST_F(TutorialOnScreenTest, ARestartLeadsToTheScreenOfTheCurrentStep) {
  ASSERT_TRUE(PlayTo("first_level 1")) << Story;
  const auto before = Service<TutorialServiceOnline>();
  Reset();
  ASSERT_TRUE(App->FramesUntil([&before] {
    const auto tutorial = Service<TutorialServiceOnline>();
    return tutorial && tutorial != before && tutorial->GetGroupsController();
  }));
  const auto steps = Service<TutorialServiceOnline>()->GetGroupsController()->GetOnRailsSequence();
  const_cast<TutorialStepEntry&>(*steps.back()).StepData.RecoveryData.RecoveryStatements = {
      {.Requirements = {}, .Target = StepRecoveryTarget{.Config = 1, .DeepLink = "fablorn://collection"}}};
  ASSERT_TRUE(App->FramesUntil([] { return Shows("COLLECTION"); })) << Texts();
  EXPECT_EQ(Place(), "first_level 1");
  EXPECT_TRUE(PlayTo("none")) << Story;
}

// ---- For developers

TEST_F(TutorialOnScreenTest, DevelopersCanRestartTheTutorialAtAnyStep) {
  ASSERT_TRUE(PlayTo("first_battle 0")) << Story;
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("BATTLE"); }));
  Morvent::UIManager::Instance().ChangeState("FTUE_RECOVERY_DEBUGGER");
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("SHOW"); }));
  Tap("SHOW");
  EXPECT_TRUE(CanRead("intro_2") && CanRead("Config #9") && CanRead("CARD_CAMPAIGN_SOUTH")) << Texts();
  Tap("COPY MARKERS");
  const auto copies = Engine::Bridge::Calls("App.CopyToClipboard");
  ASSERT_EQ(copies.size(), 1);
  EXPECT_TRUE(copies[0].Arguments.at(0).ToText().starts_with("home_battle\nCARD_CAMPAIGN_SOUTH\n"));
  Wait(1);
  Tap("RESTART", "first_crate");
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Yes"); })) << Texts();
  Tap("Yes");
  App->FramesUntil([] { return !Shows("HOME"); });
  Arrive();
  EXPECT_EQ(Place(), "first_crate 0");
}

// ---- Random taps

// Whatever the player taps, and however unreliable the connection is, the tutorial must reach its end.
TEST_F(TutorialOnScreenTest, RandomTapsStillFinishTheTutorial) {
  ForEachLife(2, 60, [this](uint32_t seed) {
    std::mt19937 random(seed);
    Server.RunAsPlayer(&Samples::BecomeNewcomer);
    ForgetTutorial();
    Begin();
    Story = "";
    for (int32_t turn = 0; turn < 60 && Place() != "none"; ++turn) {
      PlayTo("none", int32_t(random() % 120));
      for (int32_t tap = 0; tap < 4; ++tap) Story += TapAnything(random, {"Skip", "Continue", "Close", "Heroes", "OK"});
      if (random() % 4 == 0) PressBackKey();
      if (random() % 8 == 0) {
        static constexpr const char* calls[] = {"/playermodel/listPlayerModels", "/quests2/get", "/energy/listGame",
                                                "/tutorial/markAsComplete"};
        Server.InjectFault(calls[random() % std::size(calls)], Samples::Fault(random() % 6), 1);
      }
    }
    Server.ClearFaults();
    ASSERT_TRUE(PlayTo("none")) << Story << Texts();
    EXPECT_TRUE(App->FramesUntil([this] { return HasServerCompletedTutorial() && Goods() == GoodsAtServer(); }, 5000))
        << Story;
  });
}

// ---- The game is killed

TEST_F(TutorialOnScreenTest, AKilledTutorialContinuesAndGivesNothingTwice) {
  ForEachLife(2, 60, [this](uint32_t seed) {
    std::mt19937 random(seed);
    Server.RunAsPlayer(&Samples::BecomeNewcomer);
    ForgetTutorial();
    Begin();
    for (int32_t turn = 0; turn < 6 && Place() != "none"; ++turn) {
      PlayTo("none", int32_t(random() % 500));
      Story += "| ";
      random() % 3 == 0 ? Restart() : Begin();
    }
    ASSERT_TRUE(PlayTo("none")) << Story;
    EXPECT_TRUE(App->FramesUntil([this] { return HasServerCompletedTutorial() && IsHome(); }, 5000)) << Story;
    EXPECT_EQ(Goods(), GoodsAtServer()) << Story;
  });
}

}  // namespace
}  // namespace Quib
