// The first hour, by taps on what the tutorial highlights.
#include <random>
#include <set>

#include "app/samples/game/Tours.h"
#include "app/samples/server/Campaigns.h"
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Crates.h"
#include "app/samples/server/Inventory.h"
#include "engine/device/Bridge.h"
#include "engine/ui/Hits.h"
#include "protocol/game_models.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "source/Battle/BattleInstance.h"
#include "source/Features/Characters/CharacterMessages.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Home/Town/HomeScreenCharacterInteraction.h"
#include "source/Features/Leaderboards/LeaderboardServiceOnline.h"
#include "source/Features/Start/Loading/LoadingAnimationViewModel.h"
#include "source/Features/Tutorial/Intro/IntroTutorialActions.h"
#include "source/Features/Tutorial/Markers/HomeScreenSlotTutorialMarker.h"
#include "source/Features/Tutorial/Stage/TutorialManagerV2.h"
#include "source/Features/Tutorial/TutorialGroupsController.h"
#include "source/Features/Tutorial/TutorialServiceOnline.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Queue/ChangeStateQueueCommand.h"
#include "source/Game/Services/Collaborator.h"
#include "tests/support/Newcomer.h"
#include "tests/support/RandomLives.h"
#include "tests/support/RandomTaps.h"
#include "tests/support/SilentEventApi.h"
#include "tests/support/Town.h"

namespace Quib {
namespace {

struct TutorialOnScreenTest : Newcomer {};

// ---- From the first picture to the free town

struct Way {
  const char* Name;
  int32_t Width, Height;
  bool Skips;
};
struct FirstHourByTapsTest : Newcomer, testing::WithParamInterface<Way> {
  static std::string NameOf(const testing::TestParamInfo<Way>& info) { return info.param.Name; }
  void SetUp() override {
    Width = GetParam().Width;
    Height = GetParam().Height;
    Newcomer::SetUp();
  }
};

TEST_P(FirstHourByTapsTest, HeNeedsNobodyToExplainIt) {
  if (GetParam().Skips) {
    ASSERT_TRUE(App->FramesUntil([] { return CanTap("Skip"); }));
    Tap("Skip");
  }
  ASSERT_TRUE(PlayTo("none")) << Story;
  EXPECT_TRUE(App->FramesUntil([this] { return KnowsServer() && IsHome(); }));
  EXPECT_EQ(Goods(), ServersGoods());
  EXPECT_EQ(Level("chief"), 5);
  const auto areInTown = [] { return Engine::Scenes::FindAll<HomeScreenCharacterInteraction>().size() == 3; };
  EXPECT_TRUE(App->FramesUntil(areInTown)) << "his heroes";
  EXPECT_TRUE(App->FramesUntil([] { return Reads("Leagues"); })) << Texts();
  Tap("Heroes");
  EXPECT_TRUE(App->FramesUntil([] { return Reads("My heroes"); }));
}
INSTANTIATE_TEST_SUITE_P(Ways, FirstHourByTapsTest,
                         testing::Values(Way{"PlayedWide", 1280, 720, false}, Way{"SkippedWide", 1280, 720, true},
                                         Way{"PlayedNarrow", 1024, 768, false}, Way{"SkippedLong", 1600, 720, true}),
                         &FirstHourByTapsTest::NameOf);

TEST_F(TutorialOnScreenTest, TheBombOfTheStartExplodesAsTheIntroComes) {
  EXPECT_TRUE(Shows("INTRO") && LoadingAnimationViewModel::IsThere());
  EXPECT_TRUE(App->FramesUntil([] { return !LoadingAnimationViewModel::IsThere(); }, 50));
}

// By then the tutorial is there already: below the picture of the start.
TEST_F(TutorialOnScreenTest, WhoComesBackIsSpokenToOnceTheBombHasExploded) {
  ASSERT_TRUE(PlayTo("first_battle 1")) << Story;
  Reset();
  ASSERT_TRUE(App->FramesUntil([] { return Shows("HOME") && Shows("LOADING_INTRO"); }));
  ASSERT_TRUE(App->FramesUntil([] { return !Shows("LOADING_INTRO"); }));
  EXPECT_EQ(Engine::GraphicsAt({640, 360}).at(1).Object->Name, "People");  // above them lies only the flash
  EXPECT_TRUE(App->FramesUntil([] { return Reads("Welcome! Somebody has taken our pier. Let's win it back!"); }));
}

TEST_F(TutorialOnScreenTest, AnalystsHearHowLongHisFirstBattleLoadsAndWhoFights) {
  Kestrix::Analytics::HeardEventApi events;
  Kestrix::Analytics::AnalyticsPackage::AnalyticsEventApi = events;
  ASSERT_TRUE(PlayTo("first_crate 2")) << Story;
  for (const char* told : {R"("load_battle")", R"("attacker_char_3_id":"wall")", R"("defender_char_1_id":"ash")"}) {
    EXPECT_NE(events.Tracked.find(told), std::string::npos) << told;
  }
}

// ---- A bad connection, while the recorded part ends

struct BadLineTest : Newcomer, testing::WithParamInterface<Samples::Mishap> {
  static std::string NameOf(const testing::TestParamInfo<Samples::Mishap>& info) {
    return Engine::EnumName(info.param);
  }
};

TEST_P(BadLineTest, HeComesToTheEndWithAllThatIsHis) {
  ASSERT_TRUE(PlayTo("first_crate 2")) << Story;
  for (const char* call : {"/playermodel/listPlayerModels", "/quests2/get", "/tutorial/markAsComplete"}) {
    Server.Spoil(call, GetParam(), 2);
  }
  ASSERT_TRUE(PlayTo("none")) << Story;
  EXPECT_TRUE(App->FramesUntil([] { return IsHome(); }));
  EXPECT_TRUE(App->FramesUntil([this] { return Goods() == ServersGoods(); }, 5000)) << Goods();
}
INSTANTIATE_TEST_SUITE_P(Calls, BadLineTest, testing::ValuesIn(Engine::EnumValues<Samples::Mishap>()),
                         &BadLineTest::NameOf);

TEST_F(TutorialOnScreenTest, WhoseLoginEndsJustAsHisHeroLevelsUpRepeatsTheLesson) {
  ASSERT_TRUE(PlayTo("first_level 3")) << Story;
  Server.EndLogins();
  Server.Spoil("/authentication/", Samples::Mishap::Fails, 1000);
  ASSERT_TRUE(PlayTo("first_level 4")) << Story;
  ASSERT_TRUE(App->FramesUntil([] { return Shows("ERROR"); }));
  Server.Heal();
  ASSERT_TRUE(PlayTo("none")) << Story;
  EXPECT_EQ(Level("chief"), 5) << Story;
}

// A connection may mix up answers: an empty one for another call reads as if there were nothing to play.
TEST_F(TutorialOnScreenTest, AnAnswerThatTellsNothingIsAskedForAgain) {
  std::set<std::string> empty{"/feature/list", "/campaign/v2/listCoreCampaigns"};
  Server.Content().Through([this, &empty](const auto& request, const auto& page) {
    const auto world = Server.World();  // the lock lets in one call at a time
    LoopbackServer::Page answer = page(request);
    if (empty.erase(request.Target) > 0) answer = {"", 204};
    answer.Headers.push_back("X-Server-Time: " + std::to_string(Server.Time()));
    return answer;
  });
  Begin();
  EXPECT_TRUE(PlayTo("none")) << Story;
  EXPECT_TRUE(empty.empty());
  App.reset();  // the game has to end before `empty`, which the server uses
}

TEST_F(TutorialOnScreenTest, HisFirstBattleComesAlsoWhereNoCampaignIsKnown) {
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

// ---- Impatience

TEST_F(TutorialOnScreenTest, ATapEndsOnlyWhatHeCanRead) {
  ASSERT_TRUE(PlayTo("first_level 5")) << Story;  // home is still loading
  EXPECT_TRUE(App->FramesUntil(
      [] {
        if (Reads("You know your way around now. The town is yours!")) return true;
        TutorialManagerV2::Instance()->OverlayRequestAdvance();
        return false;
      },
      1000));
  ASSERT_TRUE(PlayTo("none")) << Story;
}

TEST_F(TutorialOnScreenTest, WhoSkipsTheIntroJustAsAnActEndsComesHome) {
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Skip"); }));
  auto* intro = Engine::Scenes::FindAll<IntroTutorialActions>().at(0);
  intro->OnSkipTapped();
  intro->AdvanceStep();  // by the act's clip
  EXPECT_TRUE(PlayTo("first_battle 1", 1000)) << Story << Texts();
}

// Else the first words at home are nobody's. But he isn't kept for a picture that doesn't come.
TEST_F(TutorialOnScreenTest, TheCurtainWaitsAWhileForWhoSpeaksFirst) {
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Skip"); }));
  ContentStallSeconds = 60;
  Server.HoldBack("/bundles/", 60'000);
  Tap("Skip");
  Wait(5);
  EXPECT_FALSE(Shows("HOME"));
  Wait(5);
  EXPECT_TRUE(Shows("HOME"));
  Server.HoldBack("/bundles/", 0);
}

// The server counts the first hour as over before its last words are spoken.
TEST_F(TutorialOnScreenTest, WhatHisFirstHourBringsComesAfterIt) {
  ASSERT_TRUE(PlayTo("first_crate 0")) << Story;
  Server.Act([](Samples::Visit& visit) {
    Samples::Give(visit, "account_xp", 100);
    Samples::GiveCrate(visit, "crate_wood");
  });
  ASSERT_TRUE(PlayTo("none")) << Story << Texts();
  ASSERT_TRUE(App->FramesUntil([] { return Shows("CRATES_POPUP") && CanTap("Close"); })) << "a crate" << Texts();
  Tap("Close");
  EXPECT_TRUE(App->FramesUntil([] { return Reads("Level up!"); })) << "a level" << Texts();
}

struct NewCrateTest : Newcomer, testing::WithParamInterface<bool> {};

TEST_P(NewCrateTest, ItComesWhereHisFirstHourLeadsToIt) {
  ASSERT_TRUE(PlayTo("first_crate 0")) << Story;
  Server.Act([](Samples::Visit& visit) { Samples::GiveCrate(visit, "crate_wood"); });
  ASSERT_TRUE(PlayTo("first_level 0")) << Story;
  auto& moments = const_cast<TutorialStepEntry&>(*Tutorial->AvailableSteps().at(0)).StepData.Configurations;
  if (GetParam()) moments.push_back(moments.back());
  moments.back().UIState = "CRATES_POPUP";
  moments.back().ForcedUIState = false;
  EXPECT_TRUE(PlayTo("none")) << Story << Texts();
}
INSTANTIATE_TEST_SUITE_P(AfterWordsAtHome, NewCrateTest, testing::Bool());

struct LetIn {
  EStepAdditionalAction Action;
  const char* Popup;
};
struct LetInTest : Newcomer, testing::WithParamInterface<LetIn> {
  static std::string NameOf(const testing::TestParamInfo<LetIn>& info) { return Engine::EnumName(info.param.Action); }
  void PlayToExplained() {
    ASSERT_TRUE(PlayTo("first_crate 3")) << Story;
    Server.Act([](Samples::Visit& visit) {
      Samples::Give(visit, "account_xp", 300);
      for (const char* pieces : {"piece_ember", "piece_gale"}) Samples::Give(visit, pieces, 10);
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

TEST_P(LetInTest, ASecondOneBeforeItsLastWordsCanBeClosed) {
  const auto comes = [] { return Sees(GetParam().Popup); };
  ASSERT_NO_FATAL_FAILURE(PlayToExplained());
  ASSERT_TRUE(App->FramesUntil([]() -> bool { return TutorialManagerV2::Instance()->WaitsForTap; })) << Texts();
  EXPECT_FALSE(comes()) << "it is explained";
  Morvent::UIManager::Instance().DisableLayer(1);
  TutorialManagerV2::Instance()->AdvanceTutorial();
  ASSERT_TRUE(App->FramesUntil(comes, 500)) << Texts();
  Morvent::UIManager::Instance().DisableLayer(1);
  EXPECT_TRUE(App->FramesUntil([] { return Reads("You know your way around now. The town is yours!"); }, 500))
      << Texts();
}

TEST_P(LetInTest, ACrateThatComesBeforeItCanBeClosed) {
  ASSERT_TRUE(PlayTo("first_crate 0")) << Story;
  Server.Act([](Samples::Visit& visit) { Samples::GiveCrate(visit, "crate_wood"); });
  ASSERT_NO_FATAL_FAILURE(PlayToExplained());
  ASSERT_TRUE(App->FramesUntil([] { return Shows("CRATES_POPUP") && CanTap("Close"); })) << Texts();
  Tap("Close");
  EXPECT_TRUE(App->FramesUntil([]() -> bool { return TutorialManagerV2::Instance()->WaitsForTap; }, 500)) << Texts();
}
INSTANTIATE_TEST_SUITE_P(Actions, LetInTest,
                         testing::Values(LetIn{EStepAdditionalAction::EnableManualClaim, "MANUAL_CLAIM"},
                                         LetIn{EStepAdditionalAction::EnableLevelUp, "LEVEL_UP_POPUP"}),
                         &LetInTest::NameOf);

TEST_F(TutorialOnScreenTest, APopupOverTheScreenToWhichItLeadsCanBeClosed) {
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

// By the battle's own button.
bool LeaveBattle(Newcomer& player) {
  return player.App->FramesUntil([frame = 0]() mutable {
    if (++frame % 5 == 0 && Newcomer::CanTap("Continue")) Newcomer::Touch("Continue");
    return PlayedModes::State() == GameState::Home;
  });
}

struct WordsAtBattlesEndTest : Newcomer, testing::WithParamInterface<const char*> {
  static std::string NameOf(const testing::TestParamInfo<const char*>& info) { return info.param; }
};

TEST_P(WordsAtBattlesEndTest, KeepNobodyThere) {
  ASSERT_TRUE(PlayTo("first_battle 10")) << Story;
  auto& moments = const_cast<TutorialStepEntry&>(*Tutorial->AvailableSteps().at(0)).StepData.Configurations;
  moments.at(11) = {.UIState = "END_MATCH_CAMPAIGN",
                    .StepBehaviour = EStepBehaviour::TapBasedAdvanceStep,
                    .OverlayType = ETutorialOverlayType::OverlayGrey};
  moments.at(12).UIState = GetParam();
  moments.at(12).ForcedUIState = true;
  ASSERT_TRUE(PlayTo("first_battle 12")) << Story;
  Wait(3);
  ASSERT_TRUE(LeaveBattle(*this)) << Texts();
  EXPECT_TRUE(App->FramesUntil([]() -> bool { return TutorialManagerV2::Instance()->WaitsForTap; })) << Texts();
  EXPECT_TRUE(Shows(GetParam())) << "he is led on" << Texts();
  EXPECT_TRUE(PlayTo("none")) << Story << Texts();
}
INSTANTIATE_TEST_SUITE_P(NextWords, WordsAtBattlesEndTest, testing::Values("HOME", "COLLECTION"),
                         &WordsAtBattlesEndTest::NameOf);

struct Missing {
  const char* Name;
  size_t Moment;  // 0: the step hasn't begun yet
  TutorialStepConfig Waits;
};
struct MissingInFirstHourTest : Newcomer, testing::WithParamInterface<Missing> {
  static std::string NameOf(const testing::TestParamInfo<Missing>& info) { return info.param.Name; }
};

TEST_P(MissingInFirstHourTest, WhatWaitsForItIsSkipped) {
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

TEST_F(TutorialOnScreenTest, ALevelThatNeverComesIsGivenUpAlsoOnceHeHasClosedACrate) {
  ASSERT_TRUE(PlayTo("first_crate 0")) << Story;
  Server.Act([](Samples::Visit& visit) { Samples::GiveCrate(visit, "crate_wood"); });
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
    Server.Alter([](Client::TBase& told) {
      auto* models = dynamic_cast<Client::TListModelsResponse*>(&told);
      if (!models) return;
      for (auto& character : models->CharacterListResponse->CharacterList) character.ExperienceReference = "";
    });
    TutorialOnScreenTest::SetUp();
  }
};
TEST_F(NoWayToLevelUpTest, WhatNobodyCanDoIsSkippedOnceTheServerHasToldAll) {
  ASSERT_TRUE(PlayTo("first_level 3")) << Story;
  EngineRequestExecutor::TransferTimeoutSeconds = 60;
  Server.HoldBack("/", 60'000);
  The<InventoryFacade>()->UpdatePlayerModels({});
  Wait(10);
  EXPECT_EQ(Place(), "first_level 3");
  Server.HoldBack("/", 0);
  ASSERT_TRUE(PlayTo("none", 1000)) << Story << Texts();
  EXPECT_TRUE(App->FramesUntil([this] { return KnowsServer(); }));
  EXPECT_EQ(Level("chief"), 1);
  EXPECT_TRUE(GoHome() || (PressBackKey(), GoHome())) << Texts();
  Tap("Heroes");
  EXPECT_TRUE(App->FramesUntil([] { return Reads("My heroes"); }));
}

// A server may have forgotten his first hour: a hero at his highest level has no button for the next one.
TEST_F(TutorialOnScreenTest, WhereTheNextButtonNeverComesHeIsLetGoOnceTheServerHasToldAll) {
  constexpr int32_t most = 8;
  Server.Player().Of<Samples::Inventory>()->Items.PlayerCharacterListResponse->PlayerCharacterList.at(0).Level = most;
  ASSERT_TRUE(PlayTo("first_level 2")) << Story;
  ASSERT_TRUE(App->FramesUntil([] { return Shows("COLLECTION_STATS"); }));
  const auto wait = [this](int32_t frames) {  // so short that the game asks for nothing by itself
    App->FramesUntil([] { return false; }, frames, 0.001f);
  };
  wait(1700);
  Server.HoldBack("/", 60'000);
  The<InventoryFacade>()->UpdatePlayerModels({});
  App->Frames(5);
  Server.HoldBack("/", 0);
  UntilAnswered();
  wait(200);
  App->Frames(1000, 0);  // as on a busy machine
  EXPECT_EQ(Place(), "first_level 2");
  wait(200);
  EXPECT_EQ(Place(), "none");
  EXPECT_TRUE(GoHome()) << Texts();
  Tap("Heroes");
  EXPECT_TRUE(App->FramesUntil([] { return Reads("My heroes"); }));
}

TEST_F(TutorialOnScreenTest, WhoIsLetGoBeforeHisBankGoesOnAtHome) {
  ASSERT_TRUE(PlayTo("first_crate 1")) << Story;
  TutorialManagerV2::CompleteAllSubsteps();
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Close"); })) << Texts();
  Tap("Close");
  EXPECT_TRUE(PlayTo("first_level 1")) << Story << Texts();
}

// What the lesson gives him is read behind the calls that the server owes an answer.
TEST_F(TutorialOnScreenTest, WhoSeesHisBankBeforeTheFirstCrateIsKnownStillOpensIt) {
  static constexpr const char* call = "/leaderboards/getPlayerPosition";  // home's, as soon as it shows
  ASSERT_TRUE(PlayTo("first_battle 12")) << Story;
  EngineRequestExecutor::TransferTimeoutSeconds = 60;
  Server.HoldBack(call, 60'000);
  const int32_t asked = Server.Count(call);
  ASSERT_TRUE(App->FramesUntil([&] { return Server.Count(call) > asked; }));
  Samples::TutorialHand hand;
  for (int32_t frame = 0; frame < 1000 && !Shows("BANK_MANAGER_POPUP"); ++frame) {
    hand.PlayFrame();
    App->Frame();
  }
  App->Frames(50);
  EXPECT_TRUE(Service<InventoryService>()->GetItemsByType(EPlayerItemType::Crate).empty());
  Server.HoldBack(call, 0);
  EXPECT_TRUE(PlayTo("first_crate 2", 1000)) << Story << Texts();
}

TEST_F(TutorialOnScreenTest, HoweverSlowlyHisFirstCrateOpensHeSeesWhatIsInIt) {
  ASSERT_TRUE(PlayTo("first_crate 1")) << Story;
  EngineRequestExecutor::TransferTimeoutSeconds = 60;
  Server.HoldBack("/", 60'000);
  Service<LeaderboardServiceOnline>()->GetMyLeague("", {}, {});
  Samples::TutorialHand hand;
  for (int32_t frame = 0; frame < 2500; ++frame) {
    hand.PlayFrame();
    App->Frame();
  }
  EXPECT_EQ(Place(), "first_crate 2");
  Server.HoldBack("/", 0);
  EXPECT_TRUE(PlayTo("first_crate 3", 1000)) << Story << Texts();
}

// The wheel has no buttons before it is on the device.
TEST_F(TutorialOnScreenTest, HoweverSlowlyHisWheelComesHeLearnsToSpinIt) {
  ASSERT_TRUE(PlayTo("first_level 0")) << Story;
  auto& step = const_cast<TutorialStepEntry&>(*Tutorial->AvailableSteps().at(0));
  TutorialStepConfig& moment = step.StepData.Configurations.at(1);
  moment.UIState = "GACHA";
  moment.ForcedUIState = true;
  moment.ArrowReferenceMarker = moment.Markers.at(0).Marker = "GACHA_SPIN_BUTTON_0";
  ASSERT_TRUE(PlayTo("first_level 1")) << Story;
  ContentStallSeconds = 60;
  Server.HoldBack("/bundles/", 60'000);
  Wait(60);
  EXPECT_EQ(Place(), "first_level 1");
  Server.HoldBack("/bundles/", 0);
  EXPECT_TRUE(PlayTo("first_level 2", 1000)) << Story << Texts();
}

// The tutorial's content comes from the server, which may name what only a later version of the game sends.
TEST_F(TutorialOnScreenTest, AStepThatWaitsForAMessageOfNobodyIsSkipped) {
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
    return line.Text == "The tutorial skips first_level: it waits for the message LaterMessage, which nobody sends.";
  }));
  EXPECT_TRUE(App->FramesUntil([this] { return KnowsServer() && Goods() == ServersGoods(); }, 5000));
}

// ---- Lessons

// Nothing else in the game hears some of them, so whoever tidies up may take them for useless.
TEST(LessonMessagesTest, WhatALessonMayWaitForIsSent) {
  for (const char* message :
       {"CampaignActRewardUpdatedMessage", "CharacterStatsAllocatePotion", "CharacterStatsAvailablePotions",
        "LinkBindingToGadgetsTopBarToggleManagerMessage", "MainCameraActiveValueChanged", "ManualClaimUpdateMessage",
        "OnCharacterXpPotUsed", "ProcessDataStepFinishedMessage", "ProcessDataStepStartedMessage",
        "RestrictionTextShownMessage", "SkillSelectedMessage", "TownRaidStatusMessage",
        "UnlinkBindingToGadgetsTopBarToggleManagerMessage"}) {
    EXPECT_TRUE(Morvent::MessageRouter::IsSent(message)) << message;
  }
}

struct LessonTest : TutorialOnScreenTest {
  static constexpr const char* Words = "Gadgets! Each of your heroes can wear some of them.";
  void SetUp() override {
    TutorialOnScreenTest::SetUp();
    ASSERT_TRUE(PlayTo("none")) << Story;
    ASSERT_TRUE(GoHome());
  }
  static void Open(const std::vector<EPlayerItemType>& unlockers) {
    InventoryItemsMessage message;
    for (const auto type : unlockers) message.Items.push_back(std::make_shared<PlayerItem>("key", "key", type, 1));
    Service<FeatureItemService>()->UpdatePlayerFeatures(message);
  }
  static void OpenGadgets() { Open({EPlayerItemType::GadgetsUnlocker}); }
  // They wait for their turn until something else lets the queue go on.
  static void LeaveNews(bool areLostDuringLessons = false) {
    The<QueueService>()->Enqueue(
        std::make_shared<ChangeStateQueueCommand>("ALLIANCE_KICK_FEEDBACK",
                                                  EQueuePriority::UIState_AllianceKickFeedback, areLostDuringLessons),
        false);
  }
  std::vector<TutorialStepConfig>& Moments() {
    const auto lessons = Tutorial->GetContextualTutorialSteps();
    const auto gadgets = std::ranges::find(lessons, "gadgets", &TutorialStepEntry::TutorialStep);
    return const_cast<TutorialStepEntry&>(**gadgets).StepData.Configurations;
  }
  static void AddLessonAt(const char* screen) {
    const auto next = std::make_shared<TutorialStepEntry>();
    next->StepType = ETutorialStepType::Contextual;
    next->StepData.Configurations = {{.UIState = screen}};
    for (const auto& group : Service<TutorialServiceOnline>()->GetGroupsController()->Groups) {
      const_cast<TutorialGroup::Steps&>(group->StepSequence()).push_back(next);
    }
  }
  void ReadItsFirstWords() {
    ASSERT_TRUE(App->FramesUntil([] { return Reads(Words); }));
    Wait(1);
    TapAt({640, 400});
  }
  void LetItStepAside(const char* next = "COLLECTION",  // where its second moment waits
                      EStepAdditionalAction action = EStepAdditionalAction::Nothing) {
    auto& moments = Moments();
    moments.resize(2, moments[0]);
    moments[1].UIState = next;
    moments[1].AdditionalAction = action;
    Open({EPlayerItemType::GadgetsUnlocker, EPlayerItemType::AllianceUnlocker});  // another lesson has to wait
    ASSERT_NO_FATAL_FAILURE(ReadItsFirstWords());
    ASSERT_TRUE(App->FramesUntil([] { return CanTap("Heroes"); }, 500));
  }
  void LetItMissItsButton() {
    auto& moments = Moments();
    moments.resize(2, moments[0]);
    moments[1].Markers = {{"nobodys_button", {ETutorialMarkerBehaviour::AdvanceTutorial}}};
    OpenGadgets();
    ASSERT_NO_FATAL_FAILURE(ReadItsFirstWords());
  }
};

TEST_F(LessonTest, ItIsToldOnceAtHome) {
  OpenGadgets();
  ASSERT_TRUE(App->FramesUntil([] { return Reads(Words); }));
  EXPECT_FALSE(CanTap("Heroes"));
  TapAt({640, 400});
  EXPECT_TRUE(App->FramesUntil([] { return !Reads(Words) && CanTap("Heroes"); }));
}

TEST_F(LessonTest, WhatWaitsComesAsSoonAsItIsOver) {
  auto& moments = Moments();
  moments.resize(2, moments[0]);
  Open({EPlayerItemType::GadgetsUnlocker, EPlayerItemType::AllianceUnlocker});
  ASSERT_TRUE(App->FramesUntil([] { return Reads(Words); }));
  Wait(1);
  UntilAnswered();  // an answer may let the queue go on, too
  LeaveNews(true);
  TutorialManagerV2::Instance()->OverlayRequestAdvance();
  App->Frame();
  EXPECT_TRUE(The<QueueService>()->QueueContainsCommand<ChangeStateQueueCommand>()) << "it isn't over yet";
  ASSERT_TRUE(App->FramesUntil([] { return Place() == "gadgets 1" && Reads(Words); }));
  LeaveNews();
  Wait(1);
  TapAt({640, 400});
  ASSERT_TRUE(App->FramesUntil([] { return Reads("This is where other players meet. Together you win more."); }, 200))
      << "the next lesson" << Texts();
  TutorialManagerV2::CompleteAllSubsteps();
  EXPECT_TRUE(App->FramesUntil([] { return CanTap("OK"); }, 200)) << "news" << Texts();
}

TEST_F(LessonTest, OneThatBeginsAtAScreenOfALaterGameWaitsForThatGame) {
  Moments()[0].UIState = "LATER_SCREEN";
  Open({EPlayerItemType::GadgetsUnlocker, EPlayerItemType::AllianceUnlocker});
  EXPECT_TRUE(App->FramesUntil([] { return Reads("This is where other players meet. Together you win more."); }));
  EXPECT_FALSE(Tutorial->HasContextualTutorialCompleted(10));
}

TEST_F(LessonTest, OneWhoseButtonIsMissingKeepsNoOtherOne) {
  const auto houses = Engine::Scenes::FindAll<HomeScreenSlotTutorialMarker>();
  const auto house = std::ranges::find(houses, "house_alliance", &HomeScreenSlotTutorialMarker::GetMarker);
  ASSERT_NE(house, houses.end());
  (*house)->Owner().SetActive(false);
  Moments()[0].Markers = {{"nobodys_button", {ETutorialMarkerBehaviour::AdvanceTutorial}}};
  Open({EPlayerItemType::GadgetsUnlocker, EPlayerItemType::AllianceUnlocker});
  Wait(3);
  const auto isOtherTold = [] { return Reads("This is where other players meet. Together you win more."); };
  EXPECT_FALSE(isOtherTold()) << "its button is missing, too";
  (*house)->Owner().SetActive(true);
  EXPECT_TRUE(App->FramesUntil(isOtherTold, 200)) << Texts();
}

TEST_F(LessonTest, ItIsToldAlsoIfItsLastMomentNamesNoScreen) {
  Moments().emplace_back();
  OpenGadgets();
  EXPECT_TRUE(App->FramesUntil([] { return Reads(Words); }));
}

TEST_F(LessonTest, WhatItsLaterStepsLackKeepsNoOtherLesson) {
  AddLessonAt("LATER_SCREEN");
  Open({EPlayerItemType::GadgetsUnlocker, EPlayerItemType::AllianceUnlocker});
  ASSERT_NO_FATAL_FAILURE(ReadItsFirstWords());
  EXPECT_TRUE(App->FramesUntil([] { return Reads("This is where other players meet. Together you win more."); }));
}

TEST_F(LessonTest, ItWaitsUntilAQuestionIsAnsweredAndLeavesTheServerAlone) {
  Morvent::UIManager::Instance().ChangeState("QUIT_GAME");
  ASSERT_TRUE(App->FramesUntil([] { return Reads("Do you want to leave the game?"); }));
  CallRate calls;
  calls.Follow();
  OpenGadgets();
  Wait(3);
  EXPECT_EQ(calls.Flood, "");
  EXPECT_FALSE(Reads(Words));
  EXPECT_TRUE(Locator().Resolve<TutorialFacade>()->AvailableSteps().empty()) << "its turn has been announced";
  Tap("No");
  EXPECT_TRUE(App->FramesUntil([] { return Reads(Words); }));
}

TEST_F(LessonTest, ItFindsEachHeroWhateverRegionWasLookedAtBefore) {
  The<CollectionFacade>()->SelectRegion("region_south");
  OpenGadgets();
  ASSERT_TRUE(App->FramesUntil([] { return Reads(Words); }));
  Morvent::UIManager::Instance().ChangeState("COLLECTION");
  EXPECT_TRUE(App->FramesUntil([] { return Shows("COLLECTION") && The<CollectionFacade>()->Region().empty(); }));
}

TEST_F(LessonTest, ItFindsEachHeroAfterItHasSteppedAsideToo) {
  ASSERT_NO_FATAL_FAILURE(LetItStepAside());
  The<CollectionFacade>()->SelectRegion("region_south");
  Tap("Heroes");
  EXPECT_TRUE(App->FramesUntil([] { return Shows("COLLECTION") && The<CollectionFacade>()->Region().empty(); }));
}

TEST_F(LessonTest, NewsComeWhileItIsAside) {
  ASSERT_NO_FATAL_FAILURE(LetItStepAside());
  The<QueueService>()->Enqueue(std::make_shared<ChangeStateQueueCommand>("ALLIANCE_KICK_FEEDBACK",
                                                                         EQueuePriority::UIState_AllianceKickFeedback));
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("OK"); }, 200)) << Texts();
  Tap("OK");
  Server.Act([](Samples::Visit& visit) { Samples::Give(visit, "piece_ember", 10); });
  Service<InventoryService>()->UpdatePlayerModels({});
  EXPECT_TRUE(App->FramesUntil([] { return Shows("MANUAL_CLAIM"); }, 300)) << "a new hero" << Texts();
}

// He chooses his team by himself, and the lesson goes on in the battle.
TEST_F(LessonTest, AStageThatItExplainsAgainIsFoughtWithoutItsSkill) {
  {
    auto world = Server.World();
    world->Of<Samples::Campaigns>().Models.ListStagesResponse->StageList[0].InjectedSkill = "drum_1_overture";
    world->Of<Samples::Catalogue>().Publish();
  }
  Start();
  Arrive();
  ASSERT_TRUE(GoHome());
  ASSERT_NO_FATAL_FAILURE(LetItStepAside("VADOV"));
  std::optional<std::vector<std::string>> skills;
  UnseenBattle::Begins.Add(
      [&skills](const Battle::BattleInstance& battle) { skills = battle.VadovModel->AttackerInjectedSkillsIds; });
  ModePlayer::Stage = "stage_pier";
  ModePlayer::Begin("campaign");
  ASSERT_TRUE(App->FramesUntil([&skills] { return skills.has_value(); }));
  EXPECT_EQ(skills->size(), 0);
}

// He is led on from the town, once he has left the battle or the gifts himself.
TEST_F(LessonTest, ItLeadsNobodyOutOfABattle) {
  auto& moments = Moments();
  moments.resize(4, moments[0]);
  moments[1].UIState = "END_MATCH_CAMPAIGN";
  moments[2].UIState = "VADOV_SETTINGS_MENU";
  moments[3].UIState = "COLLECTION";
  moments[2].ForcedUIState = moments[3].ForcedUIState = true;
  OpenGadgets();
  ASSERT_NO_FATAL_FAILURE(ReadItsFirstWords());
  ModePlayer::Stage = "stage_pier";
  ASSERT_TRUE(Fight("campaign"));
  ASSERT_NO_FATAL_FAILURE(ReadItsFirstWords());
  ASSERT_TRUE(App->FramesUntil([] { return Shows("VADOV_SETTINGS_MENU"); }, 300)) << "this lies over the battle";
  ASSERT_NO_FATAL_FAILURE(ReadItsFirstWords());
  Wait(3);
  ASSERT_TRUE(Shows("END_MATCH_CAMPAIGN")) << Texts();
  ASSERT_TRUE(LeaveBattle(*this)) << Texts();
  EXPECT_TRUE(App->FramesUntil([] { return Shows("COLLECTION") && Reads(Words); })) << Place() << Texts();
}

TEST_F(LessonTest, ItLeadsNobodyAwayFromTheGifts) {
  auto& moments = Moments();
  moments.resize(3, moments[0]);
  moments[1].UIState = "GIFT_GRAB";
  moments[2].ForcedUIState = true;
  OpenGadgets();
  ASSERT_NO_FATAL_FAILURE(ReadItsFirstWords());
  Locator().Resolve<QuibStateManager>()->RequestStateChange(GameState::GiftGrab);
  ASSERT_NO_FATAL_FAILURE(ReadItsFirstWords());
  Wait(3);
  EXPECT_TRUE(Shows("GIFT_GRAB") && State() == GameState::GiftGrab) << Texts();
}

TEST_F(LessonTest, AnalystsHearWhichBattlesAreItsOwn) {
  ASSERT_NO_FATAL_FAILURE(LetItStepAside("VADOV"));
  Kestrix::Analytics::HeardEventApi events;
  Kestrix::Analytics::AnalyticsPackage::AnalyticsEventApi = events;
  for (const std::string mode : {"campaign", "raid"}) {
    events.TakeTracked();
    ModePlayer::Stage = mode == "campaign" ? "stage_pier" : "";
    ASSERT_TRUE(Fight(mode)) << mode;
    const std::string told = events.TakeTracked();
    for (const char* event : {"vadov_start", "battle_character_stats"}) {
      EXPECT_NE(told.substr(told.find(event), 200).find(R"("is_ftue":true)"), std::string::npos) << mode << event;
    }
    ASSERT_TRUE(Leave());
  }
}

// The player reads and closes the news, and the lesson goes on where it was.
TEST_F(LessonTest, ItStepsAsideForNews) {
  using enum ETutorialMarkerBehaviour;
  auto& moments = Moments();
  moments.resize(3, moments[0]);
  moments[1].StepBehaviour = EStepBehaviour::None;
  moments[1].Markers = {{"home_collection", {Highlight, AdvanceTutorial}}};
  moments[2].UIState = "COLLECTION";
  OpenGadgets();
  for (const std::string place : {"gadgets 0", "gadgets 1"}) {
    ASSERT_TRUE(App->FramesUntil([&] { return Place() == place && Reads(Words); })) << place;
    Wait(1);
    Morvent::UIManager::Instance().ChangeState("ALLIANCE_KICK_FEEDBACK");
    ASSERT_TRUE(App->FramesUntil([] { return CanTap("OK"); }, 200)) << place << Texts();
    EXPECT_FALSE(Reads(Words));
    place == "gadgets 0" ? Tap("OK") : PressBackKey();
    ASSERT_TRUE(App->FramesUntil([] { return Reads(Words); }, 200)) << place << Texts();
    EXPECT_EQ(Place(), place);
    Wait(1);
    place == "gadgets 0" ? TapAt({640, 400}) : Tap("Heroes");
  }
  ASSERT_TRUE(App->FramesUntil([] { return Shows("COLLECTION") && Reads(Words); })) << Place() << Texts();
  Wait(1);
  TapAt({640, 400});
  EXPECT_TRUE(App->FramesUntil([] { return Place() == "none" && !Reads(Words); }, 200));
  ASSERT_TRUE(GoHome());
  Wait(1);
  EXPECT_FALSE(Reads(Words));
}

// The next moment begins once the screen there has told what it shows. The last one waits where no tap leads.
TEST_F(LessonTest, ItStaysOverTheScreenToWhichItLeadsButKeepsNobody) {
  auto& moments = Moments();
  moments.resize(3, moments[0]);
  moments[0].StepBehaviour = EStepBehaviour::MessageBasedAdvanceStep;
  moments[0].MessageType = "OnCharacterXpPotUsed";
  moments[0].Markers = {{"home_collection", {ETutorialMarkerBehaviour::Highlight}}};
  moments[1].UIState = "COLLECTION";
  moments[2].UIState = "GAME_MODES";
  OpenGadgets();
  ASSERT_TRUE(App->FramesUntil([] { return Reads(Words) && CanTap("Heroes"); }));
  Tap("Heroes");
  ASSERT_TRUE(App->FramesUntil([] { return Shows("COLLECTION"); }));
  Wait(1);
  EXPECT_TRUE(Reads(Words) && !CanTap("Home"));
  Morvent::MessageRouter::RaiseMessage(OnCharacterXpPotUsed());
  Wait(1);
  EXPECT_EQ(Place(), "gadgets 1");
  EXPECT_TRUE(Reads(Words) && !CanTap("Home"));
  TapAt({640, 400});
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Home"); }, 500)) << Texts();
  Tap("Home");
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("BATTLE"); }, 200)) << Texts();
  Town::GoTo("Bank");
  Tap("BANKS");
  ASSERT_TRUE(App->FramesUntil([] { return Shows("BANK_MANAGER_POPUP"); }, 200)) << "a house";
  Wait(1);
  PressBackKey();
  ASSERT_TRUE(App->FramesUntil([] { return IsHome(); }, 200)) << Texts();
  DeepLinkManager::Instance().OpenUri("fablorn://goals");
  ASSERT_TRUE(App->FramesUntil([] { return Shows("DAILY_GOALS"); }, 200)) << "a link";
  Tap("Home");
  ASSERT_TRUE(App->FramesUntil([] { return IsHome(); }, 200)) << Texts();
  Tap("BATTLE");
  EXPECT_TRUE(App->FramesUntil([] { return Reads(Words) && !CanTap("Home"); }, 200)) << Texts();
}

TEST_F(LessonTest, ItGivesUpAButtonThatNeverComesAfterNewsToo) {
  ASSERT_NO_FATAL_FAILURE(LetItMissItsButton());
  Wait(1);
  Morvent::UIManager::Instance().ChangeState("ALLIANCE_KICK_FEEDBACK");
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("OK"); }, 500)) << Texts();
  Tap("OK");
  EXPECT_TRUE(App->FramesUntil([] { return Place() == "none"; }, 5000)) << Place();
}

// So slowly that the game asks for news before its patience ends.
TEST_F(LessonTest, ItGivesUpAButtonThatNeverComesHoweverOftenTheGameAsksForNews) {
  ASSERT_NO_FATAL_FAILURE(LetItMissItsButton());
  ASSERT_EQ(Place(), "gadgets 1");
  EXPECT_TRUE(App->FramesUntil([] { return Place() == "none"; }, 9000, 1 / 30.0f)) << Place();
}

TEST_F(LessonTest, ItWaitsForTheNextLevelThatItExplains) {
  ASSERT_NO_FATAL_FAILURE(LetItStepAside("LEVEL_UP_POPUP", EStepAdditionalAction::EnableLevelUp));
  Server.Act([](Samples::Visit& visit) { Samples::Give(visit, "account_xp", 100); });
  Service<InventoryService>()->UpdatePlayerModels({});
  EXPECT_TRUE(App->FramesUntil([] { return Shows("LEVEL_UP_POPUP") && Reads(Words); }, 300)) << Texts();
}

TEST_F(LessonTest, EachNewLevelCanBeClosedWhileItWaitsForANewHero) {
  ASSERT_NO_FATAL_FAILURE(LetItStepAside("MANUAL_CLAIM", EStepAdditionalAction::EnableManualClaim));
  Server.Act([](Samples::Visit& visit) { Samples::Give(visit, "account_xp", 300); });
  Service<InventoryService>()->UpdatePlayerModels({});
  for (const char* level : {"2", "3"}) {
    ASSERT_TRUE(App->FramesUntil([&] { return Shows("LEVEL_UP_POPUP") && Reads(level); }, 300)) << level << Texts();
    Wait(3);
    TapAt({640, 400});
  }
  EXPECT_TRUE(App->FramesUntil([] { return !Shows("LEVEL_UP_POPUP"); }, 300)) << Texts();
}

TEST_F(LessonTest, ItIsToldAtHomeAlsoIfItLetsHimClaimSomethingThere) {
  Moments()[0].AdditionalAction = EStepAdditionalAction::EnableManualClaim;
  OpenGadgets();
  EXPECT_TRUE(App->FramesUntil([] { return Reads(Words); }));
}

// At home he does as he likes, until he comes back to it.
TEST_F(LessonTest, WhoGoesHomeWithoutItsDeedIsFree) {
  ASSERT_NO_FATAL_FAILURE(LetItStepAside());
  TutorialStepConfig& moment = Moments()[1];
  moment.OverlayType = ETutorialOverlayType::NoOverlay;
  moment.StepBehaviour = EStepBehaviour::MessageBasedAdvanceStep;
  moment.MessageType = "OnCharacterXpPotUsed";
  Tap("Heroes");
  ASSERT_TRUE(App->FramesUntil([] { return Shows("COLLECTION") && Reads(Words); })) << Texts();
  Wait(1);
  Tap("Home");
  ASSERT_TRUE(App->FramesUntil([] { return IsHome(); }, 200)) << Texts();
  App->Frames(2);
  LeaveNews();
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("OK"); }, 200)) << "news" << Texts();
  Wait(3);
  PressBackKey();
  ASSERT_TRUE(App->FramesUntil([] { return !Shows("ALLIANCE_KICK_FEEDBACK"); }, 200)) << "the back key";
  Tap("BATTLE");
  ASSERT_TRUE(App->FramesUntil([] { return Shows("GAME_MODES"); }, 200)) << Texts();
  Wait(3);
  PressBackKey();
  ASSERT_TRUE(App->FramesUntil([] { return IsHome(); }, 200)) << "the back key elsewhere" << Texts();
  Tap("Heroes");
  EXPECT_TRUE(App->FramesUntil([] { return Shows("COLLECTION") && Reads(Words); }, 200)) << Texts();
  Wait(1);
  Tap("Home");
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("BATTLE"); }, 200)) << Texts();
  Tap("BATTLE");  // at once
  Wait(3);
  ASSERT_TRUE(Shows("GAME_MODES")) << Texts();
  PressBackKey();
  EXPECT_TRUE(App->FramesUntil([] { return IsHome(); }, 200)) << "he has only passed the town" << Texts();
}

// Without a potion he would never get past them.
TEST_F(LessonTest, WordsAtHomeThatSendHimAwayAreToldOnce) {
  auto& moments = Moments();
  moments.resize(2, moments[0]);
  moments[0].ForcedUIState = true;
  moments[0].StepBehaviour = EStepBehaviour::MessageBasedAdvanceStep;
  moments[0].MessageType = "OnCharacterXpPotUsed";
  moments[0].Markers = {{"home_collection", {ETutorialMarkerBehaviour::Highlight}}};
  OpenGadgets();
  ASSERT_TRUE(App->FramesUntil([] { return Reads(Words) && CanTap("Heroes"); }));
  Morvent::UIManager::Instance().ChangeState("ALLIANCE_KICK_FEEDBACK");
  Wait(3);
  Tap("OK");
  ASSERT_TRUE(App->FramesUntil([] { return Reads(Words) && CanTap("Heroes"); }, 200)) << "he hasn't left" << Texts();
  LeaveNews();
  Tap("Heroes");
  Wait(3);
  ASSERT_TRUE(Shows("COLLECTION")) << Texts();
  Tap("Home");
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("OK"); }, 300)) << "news" << Texts();
  Tap("OK");
  Wait(3);
  EXPECT_TRUE(!Reads(Words) && CanTap("BATTLE")) << Texts();
  Morvent::MessageRouter::RaiseMessage(OnCharacterXpPotUsed());
  EXPECT_TRUE(App->FramesUntil([] { return Place() == "gadgets 1" && Reads(Words); }, 200)) << "he has done it";
}

TEST_F(LessonTest, ItLeadsHimOnceToAScreenWhoseButtonIsMissing) {
  ASSERT_NO_FATAL_FAILURE(LetItStepAside());
  TutorialStepConfig& moment = Moments()[1];
  moment.ForcedUIState = true;
  moment.Markers = {{"nobodys_button", {ETutorialMarkerBehaviour::AdvanceTutorial}}};
  const auto leave = [this] {
    ASSERT_TRUE(App->FramesUntil([] { return Shows("COLLECTION") && CanTap("Home"); }, 300)) << Texts();
    Wait(1);
    Tap("Home");
    Wait(3);
  };
  Morvent::UIManager::Instance().ChangeState("GAME_MODES");
  ASSERT_NO_FATAL_FAILURE(leave());
  ASSERT_TRUE(IsHome()) << Texts();
  moment.Markers.clear();
  Tap("Heroes");
  ASSERT_TRUE(App->FramesUntil([] { return Reads(Words); }, 200)) << "it goes on there" << Texts();
  Morvent::UIManager::Instance().ChangeState("HOME");
  EXPECT_TRUE(App->FramesUntil([] { return Shows("COLLECTION") && Reads(Words); }, 300)) << "he is led back" << Texts();
}

TEST_F(LessonTest, WhatWaitsComesAlsoIfItsNextStepIsElsewhere) {
  AddLessonAt("COLLECTION");
  OpenGadgets();
  ASSERT_TRUE(App->FramesUntil([] { return Reads(Words); }));
  LeaveNews();
  ASSERT_NO_FATAL_FAILURE(ReadItsFirstWords());
  EXPECT_TRUE(App->FramesUntil([] { return CanTap("OK"); }, 200)) << Texts();
}

TEST_F(LessonTest, ANewHeroPopsUpAlsoAfterAStepThatWasSkipped) {
  AddLessonAt("COLLECTION");
  OpenGadgets();
  ASSERT_TRUE(App->FramesUntil([] { return Reads(Words); }));
  TutorialManagerV2::CompleteAllSubsteps();
  Server.Act([](Samples::Visit& visit) { Samples::Give(visit, "piece_ember", 10); });
  Service<InventoryService>()->UpdatePlayerModels({});
  EXPECT_TRUE(App->FramesUntil([] { return Shows("MANUAL_CLAIM"); }, 300)) << Texts();
}

// ---- For developers

TEST_F(TutorialOnScreenTest, ADeveloperStartsAnewWhereHeWants) {
  ASSERT_TRUE(PlayTo("first_battle 0")) << Story;
  ASSERT_TRUE(App->FramesUntil([] { return Reads("BATTLE"); }));
  Morvent::UIManager::Instance().ChangeState("FTUE_RECOVERY_DEBUGGER");
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("SHOW"); }));
  Tap("SHOW");
  EXPECT_TRUE(Reads("intro_2") && Reads("Config #9") && Reads("CARD_CAMPAIGN_SOUTH")) << Texts();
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

// Whatever is tapped meanwhile, and however bad the connection is: the tutorial comes to its end.
TEST_F(TutorialOnScreenTest, WhoTapsAnythingStillComesHome) {
  ForEachLife(2, 60, [this](uint32_t seed) {
    std::mt19937 random(seed);
    Server.Act(&Samples::BecomeNewcomer);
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
        Server.Spoil(calls[random() % std::size(calls)], Samples::Mishap(random() % 6), 1);
      }
    }
    Server.Heal();
    ASSERT_TRUE(PlayTo("none")) << Story << Texts();
    EXPECT_TRUE(App->FramesUntil([this] { return KnowsServer() && Goods() == ServersGoods(); }, 5000)) << Story;
  });
}

// ---- The game is killed

TEST_F(TutorialOnScreenTest, WhoIsInterruptedGoesOnAndGetsNothingTwice) {
  ForEachLife(2, 60, [this](uint32_t seed) {
    std::mt19937 random(seed);
    Server.Act(&Samples::BecomeNewcomer);
    ForgetTutorial();
    Begin();
    for (int32_t turn = 0; turn < 6 && Place() != "none"; ++turn) {
      PlayTo("none", int32_t(random() % 500));
      Story += "| ";
      random() % 3 == 0 ? BeginAnew() : Begin();
    }
    ASSERT_TRUE(PlayTo("none")) << Story;
    EXPECT_TRUE(App->FramesUntil([this] { return KnowsServer() && IsHome(); }, 5000)) << Story;
    EXPECT_EQ(Goods(), ServersGoods()) << Story;
  });
}

}  // namespace
}  // namespace Quib
