// The contextual tutorials, which explain new features when they unlock.
#include "app/samples/game/Tours.h"
#include "app/samples/server/Campaigns.h"
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Inventory.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "source/Battle/BattleInstance.h"
#include "source/Features/Characters/CharacterMessages.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Tutorial/Markers/HomeScreenSlotTutorialMarker.h"
#include "source/Features/Tutorial/Stage/TutorialManagerV2.h"
#include "source/Features/Tutorial/TutorialGroupsController.h"
#include "source/Features/Tutorial/TutorialServiceOnline.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Queue/ChangeStateQueueCommand.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/Newcomer.h"
#include "tests/support/SilentEventApi.h"
#include "tests/support/Town.h"

namespace Quib {
namespace {

// Some of these have no other listener in the game, so they may look unused.
TEST(LessonMessagesTest, AllMessagesUsedByTutorialsAreSent) {
  for (const char* message :
       {"CampaignActRewardUpdatedMessage", "CharacterStatsAllocatePotion", "CharacterStatsAvailablePotions",
        "LinkBindingToGadgetsTopBarToggleManagerMessage", "MainCameraActiveValueChanged", "ManualClaimUpdateMessage",
        "OnCharacterXpPotUsed", "ProcessDataStepFinishedMessage", "ProcessDataStepStartedMessage",
        "RestrictionTextShownMessage", "SkillSelectedMessage", "TownRaidStatusMessage",
        "UnlinkBindingToGadgetsTopBarToggleManagerMessage"}) {
    EXPECT_TRUE(Morvent::MessageRouter::IsSent(message)) << message;
  }
}

struct LessonTest : Newcomer {
  static constexpr const char* Words = "Gadgets! Each of your heroes can wear a few of them.";
  void SetUp() override {
    Newcomer::SetUp();
    ASSERT_TRUE(PlayTo("none")) << Story;
    ASSERT_TRUE(GoHome());
  }
  static void Open(const std::vector<EPlayerItemType>& unlockers) {
    InventoryItemsMessage message;
    for (const auto type : unlockers) message.Items.push_back(std::make_shared<PlayerItem>("key", "key", type, 1));
    Service<FeatureItemService>()->UpdatePlayerFeatures(message);
  }
  static void OpenGadgets() { Open({EPlayerItemType::GadgetsUnlocker}); }
  // Adds a popup to the queue, where it waits until something else lets the queue continue.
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
  void ReadFirstText() {
    ASSERT_TRUE(App->FramesUntil([] { return CanRead(Words); }));
    Wait(1);
    TapAt({640, 400});
  }
  void LetItStepAside(const char* next = "COLLECTION",  // the screen where its second moment waits
                      EStepAdditionalAction action = EStepAdditionalAction::Nothing) {
    auto& moments = Moments();
    moments.resize(2, moments[0]);
    moments[1].UIState = next;
    moments[1].AdditionalAction = action;
    Open({EPlayerItemType::GadgetsUnlocker, EPlayerItemType::AllianceUnlocker});  // another tutorial has to wait
    ASSERT_NO_FATAL_FAILURE(ReadFirstText());
    ASSERT_TRUE(App->FramesUntil([] { return CanTap("Heroes"); }, 500));
  }
  void LetItMissItsButton() {
    auto& moments = Moments();
    moments.resize(2, moments[0]);
    moments[1].Markers = {{"nobodys_button", {ETutorialMarkerBehaviour::AdvanceTutorial}}};
    OpenGadgets();
    ASSERT_NO_FATAL_FAILURE(ReadFirstText());
  }
};

TEST_F(LessonTest, ATutorialIsShownOnceAtHome) {
  OpenGadgets();
  ASSERT_TRUE(App->FramesUntil([] { return CanRead(Words); }));
  EXPECT_FALSE(CanTap("Heroes"));
  TapAt({640, 400});
  EXPECT_TRUE(App->FramesUntil([] { return !CanRead(Words) && CanTap("Heroes"); }));
}

TEST_F(LessonTest, WaitingPopupsOpenAfterTheTutorial) {
  auto& moments = Moments();
  moments.resize(2, moments[0]);
  Open({EPlayerItemType::GadgetsUnlocker, EPlayerItemType::AllianceUnlocker});
  ASSERT_TRUE(App->FramesUntil([] { return CanRead(Words); }));
  Wait(1);
  WaitForResponses();  // a response may also let the queue continue
  LeaveNews(true);
  TutorialManagerV2::Instance()->OverlayRequestAdvance();
  App->Frame();
  EXPECT_TRUE(The<QueueService>()->QueueContainsCommand<ChangeStateQueueCommand>())
      << "popups must wait until the tutorial is over";
  ASSERT_TRUE(App->FramesUntil([] { return Place() == "gadgets 1" && CanRead(Words); }));
  LeaveNews();
  Wait(1);
  TapAt({640, 400});
  ASSERT_TRUE(
      App->FramesUntil([] { return CanRead("This is where you meet other players. Together, you'll win more!"); }, 200))
      << "the next tutorial hasn't begun: " << Texts();
  TutorialManagerV2::CompleteAllSubsteps();
  EXPECT_TRUE(App->FramesUntil([] { return CanTap("OK"); }, 200)) << "the popup hasn't opened: " << Texts();
}

TEST_F(LessonTest, ATutorialForAnUnknownScreenIsPostponed) {
  Moments()[0].UIState = "LATER_SCREEN";
  Open({EPlayerItemType::GadgetsUnlocker, EPlayerItemType::AllianceUnlocker});
  EXPECT_TRUE(
      App->FramesUntil([] { return CanRead("This is where you meet other players. Together, you'll win more!"); }));
  EXPECT_FALSE(Tutorial->HasContextualTutorialCompleted(10));
}

TEST_F(LessonTest, AMissingButtonDoesNotBlockOtherTutorials) {
  const auto houses = Engine::Scenes::FindAll<HomeScreenSlotTutorialMarker>();
  const auto house = std::ranges::find(houses, "house_alliance", &HomeScreenSlotTutorialMarker::GetMarker);
  ASSERT_NE(house, houses.end());
  (*house)->Owner().SetActive(false);
  Moments()[0].Markers = {{"nobodys_button", {ETutorialMarkerBehaviour::AdvanceTutorial}}};
  Open({EPlayerItemType::GadgetsUnlocker, EPlayerItemType::AllianceUnlocker});
  Wait(3);
  const auto isOtherShown = [] { return CanRead("This is where you meet other players. Together, you'll win more!"); };
  EXPECT_FALSE(isOtherShown()) << "its button is missing, too";
  (*house)->Owner().SetActive(true);
  EXPECT_TRUE(App->FramesUntil(isOtherShown, 200)) << Texts();
}

TEST_F(LessonTest, ATutorialWithoutAFinalScreenIsShown) {
  Moments().emplace_back();
  OpenGadgets();
  EXPECT_TRUE(App->FramesUntil([] { return CanRead(Words); }));
}

TEST_F(LessonTest, AnIncompleteTutorialDoesNotBlockOthers) {
  AddLessonAt("LATER_SCREEN");
  Open({EPlayerItemType::GadgetsUnlocker, EPlayerItemType::AllianceUnlocker});
  ASSERT_NO_FATAL_FAILURE(ReadFirstText());
  EXPECT_TRUE(
      App->FramesUntil([] { return CanRead("This is where you meet other players. Together, you'll win more!"); }));
}

TEST_F(LessonTest, ATutorialWaitsForAnOpenQuestionWithoutRequests) {
  Morvent::UIManager::Instance().ChangeState("QUIT_GAME");
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("Do you want to leave the game?"); }));
  CallRate calls;
  calls.Follow();
  OpenGadgets();
  Wait(3);
  EXPECT_EQ(calls.Flood, "");
  EXPECT_FALSE(CanRead(Words));
  EXPECT_TRUE(Locator().Resolve<TutorialFacade>()->AvailableSteps().empty())
      << "the tutorial must already be in the queue";
  Tap("No");
  EXPECT_TRUE(App->FramesUntil([] { return CanRead(Words); }));
}

TEST_F(LessonTest, ATutorialShowsAllHeroesWhateverRegionWasSelected) {
  The<CollectionFacade>()->SelectRegion("region_south");
  OpenGadgets();
  ASSERT_TRUE(App->FramesUntil([] { return CanRead(Words); }));
  Morvent::UIManager::Instance().ChangeState("COLLECTION");
  EXPECT_TRUE(App->FramesUntil([] { return Shows("COLLECTION") && The<CollectionFacade>()->Region().empty(); }));
}

TEST_F(LessonTest, AResumedTutorialShowsAllHeroes) {
  ASSERT_NO_FATAL_FAILURE(LetItStepAside());
  The<CollectionFacade>()->SelectRegion("region_south");
  Tap("Heroes");
  EXPECT_TRUE(App->FramesUntil([] { return Shows("COLLECTION") && The<CollectionFacade>()->Region().empty(); }));
}

TEST_F(LessonTest, PopupsOpenWhileATutorialIsInterrupted) {
  ASSERT_NO_FATAL_FAILURE(LetItStepAside());
  The<QueueService>()->Enqueue(std::make_shared<ChangeStateQueueCommand>("ALLIANCE_KICK_FEEDBACK",
                                                                         EQueuePriority::UIState_AllianceKickFeedback));
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("OK"); }, 200)) << Texts();
  Tap("OK");
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Give(call, "piece_ember", 10); });
  Service<InventoryService>()->UpdatePlayerModels({});
  EXPECT_TRUE(App->FramesUntil([] { return Shows("MANUAL_CLAIM"); }, 300)) << "the new hero isn't offered: " << Texts();
}

// The player selects a team without help, and the tutorial continues in the battle.
TEST_F(LessonTest, ARepeatedTutorialBattleHasNoScriptedSkill) {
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

// It continues in the town after the player has left the battle or the gifts on their own.
TEST_F(LessonTest, ATutorialDoesNotInterruptABattle) {
  auto& moments = Moments();
  moments.resize(4, moments[0]);
  moments[1].UIState = "END_MATCH_CAMPAIGN";
  moments[2].UIState = "VADOV_SETTINGS_MENU";
  moments[3].UIState = "COLLECTION";
  moments[2].ForcedUIState = moments[3].ForcedUIState = true;
  OpenGadgets();
  ASSERT_NO_FATAL_FAILURE(ReadFirstText());
  ModePlayer::Stage = "stage_pier";
  ASSERT_TRUE(Fight("campaign"));
  ASSERT_NO_FATAL_FAILURE(ReadFirstText());
  ASSERT_TRUE(App->FramesUntil([] { return Shows("VADOV_SETTINGS_MENU"); }, 300))
      << "the menu must open over the battle";
  ASSERT_NO_FATAL_FAILURE(ReadFirstText());
  Wait(3);
  ASSERT_TRUE(Shows("END_MATCH_CAMPAIGN")) << Texts();
  ASSERT_TRUE(LeaveBattle()) << Texts();
  EXPECT_TRUE(App->FramesUntil([] { return Shows("COLLECTION") && CanRead(Words); })) << Place() << Texts();
}

TEST_F(LessonTest, ATutorialDoesNotInterruptTheGiftGrab) {
  auto& moments = Moments();
  moments.resize(3, moments[0]);
  moments[1].UIState = "GIFT_GRAB";
  moments[2].ForcedUIState = true;
  OpenGadgets();
  ASSERT_NO_FATAL_FAILURE(ReadFirstText());
  Locator().Resolve<QuibStateManager>()->RequestStateChange(GameState::GiftGrab);
  ASSERT_NO_FATAL_FAILURE(ReadFirstText());
  Wait(3);
  EXPECT_TRUE(Shows("GIFT_GRAB") && State() == GameState::GiftGrab) << Texts();
}

TEST_F(LessonTest, BattlesDuringATutorialAreTrackedAsSuch) {
  ASSERT_NO_FATAL_FAILURE(LetItStepAside("VADOV"));
  Kestrix::Analytics::RecordingEventApi events;
  Kestrix::Analytics::AnalyticsPackage::AnalyticsEventApi = events;
  for (const std::string mode : {"campaign", "raid"}) {
    events.TakeTracked();
    ModePlayer::Stage = mode == "campaign" ? "stage_pier" : "";
    ASSERT_TRUE(Fight(mode)) << mode;
    const std::string reported = events.TakeTracked();
    for (const char* event : {"vadov_start", "battle_character_stats"}) {
      EXPECT_NE(reported.substr(reported.find(event), 200).find(R"("is_ftue":true)"), std::string::npos)
          << mode << event;
    }
    ASSERT_TRUE(Leave());
  }
}

// The player reads and closes the popups, and the tutorial continues where it was.
TEST_F(LessonTest, ATutorialMakesRoomForPopupsAndContinues) {
  using enum ETutorialMarkerBehaviour;
  auto& moments = Moments();
  moments.resize(3, moments[0]);
  moments[1].StepBehaviour = EStepBehaviour::None;
  moments[1].Markers = {{"home_collection", {Highlight, AdvanceTutorial}}};
  moments[2].UIState = "COLLECTION";
  OpenGadgets();
  for (const std::string place : {"gadgets 0", "gadgets 1"}) {
    ASSERT_TRUE(App->FramesUntil([&] { return Place() == place && CanRead(Words); })) << place;
    Wait(1);
    Morvent::UIManager::Instance().ChangeState("ALLIANCE_KICK_FEEDBACK");
    ASSERT_TRUE(App->FramesUntil([] { return CanTap("OK"); }, 200)) << place << Texts();
    EXPECT_FALSE(CanRead(Words));
    place == "gadgets 0" ? Tap("OK") : PressBackKey();
    ASSERT_TRUE(App->FramesUntil([] { return CanRead(Words); }, 200)) << place << Texts();
    EXPECT_EQ(Place(), place);
    Wait(1);
    place == "gadgets 0" ? TapAt({640, 400}) : Tap("Heroes");
  }
  ASSERT_TRUE(App->FramesUntil([] { return Shows("COLLECTION") && CanRead(Words); })) << Place() << Texts();
  Wait(1);
  TapAt({640, 400});
  EXPECT_TRUE(App->FramesUntil([] { return Place() == "none" && !CanRead(Words); }, 200));
  ASSERT_TRUE(GoHome());
  Wait(1);
  EXPECT_FALSE(CanRead(Words));
}

// The second moment begins after a potion was used in the collection. The third one waits on another screen, which the
// tutorial doesn't open.
TEST_F(LessonTest, ATutorialStaysOnTheScreenItOpensWithoutBlockingIt) {
  auto& moments = Moments();
  moments.resize(3, moments[0]);
  moments[0].StepBehaviour = EStepBehaviour::MessageBasedAdvanceStep;
  moments[0].MessageType = "OnCharacterXpPotUsed";
  moments[0].Markers = {{"home_collection", {ETutorialMarkerBehaviour::Highlight}}};
  moments[1].UIState = "COLLECTION";
  moments[2].UIState = "GAME_MODES";
  OpenGadgets();
  ASSERT_TRUE(App->FramesUntil([] { return CanRead(Words) && CanTap("Heroes"); }));
  Tap("Heroes");
  ASSERT_TRUE(App->FramesUntil([] { return Shows("COLLECTION"); }));
  Wait(1);
  EXPECT_TRUE(CanRead(Words) && !CanTap("Home"));
  Morvent::MessageRouter::RaiseMessage(OnCharacterXpPotUsed());
  Wait(1);
  EXPECT_EQ(Place(), "gadgets 1");
  EXPECT_TRUE(CanRead(Words) && !CanTap("Home"));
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
  EXPECT_TRUE(App->FramesUntil([] { return CanRead(Words) && !CanTap("Home"); }, 200)) << Texts();
}

TEST_F(LessonTest, ATutorialGivesUpAMissingButtonEvenAfterAPopup) {
  ASSERT_NO_FATAL_FAILURE(LetItMissItsButton());
  Wait(1);
  Morvent::UIManager::Instance().ChangeState("ALLIANCE_KICK_FEEDBACK");
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("OK"); }, 500)) << Texts();
  Tap("OK");
  EXPECT_TRUE(App->FramesUntil([] { return Place() == "none"; }, 5000)) << Place();
}

// So slowly that the game sends its regular requests before the tutorial's timeout.
TEST_F(LessonTest, ATutorialGivesUpAMissingButtonDespiteRequests) {
  ASSERT_NO_FATAL_FAILURE(LetItMissItsButton());
  ASSERT_EQ(Place(), "gadgets 1");
  EXPECT_TRUE(App->FramesUntil([] { return Place() == "none"; }, 9000, 1 / 30.0f)) << Place();
}

TEST_F(LessonTest, ATutorialWaitsForTheNextLevel) {
  ASSERT_NO_FATAL_FAILURE(LetItStepAside("LEVEL_UP_POPUP", EStepAdditionalAction::EnableLevelUp));
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Give(call, "account_xp", 100); });
  Service<InventoryService>()->UpdatePlayerModels({});
  EXPECT_TRUE(App->FramesUntil([] { return Shows("LEVEL_UP_POPUP") && CanRead(Words); }, 300)) << Texts();
}

TEST_F(LessonTest, LevelUpPopupsCanBeClosedWhileATutorialWaits) {
  ASSERT_NO_FATAL_FAILURE(LetItStepAside("MANUAL_CLAIM", EStepAdditionalAction::EnableManualClaim));
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Give(call, "account_xp", 300); });
  Service<InventoryService>()->UpdatePlayerModels({});
  for (const char* level : {"2", "3"}) {
    ASSERT_TRUE(App->FramesUntil([&] { return Shows("LEVEL_UP_POPUP") && CanRead(level); }, 300)) << level << Texts();
    Wait(3);
    TapAt({640, 400});
  }
  EXPECT_TRUE(App->FramesUntil([] { return !Shows("LEVEL_UP_POPUP"); }, 300)) << Texts();
}

TEST_F(LessonTest, ATutorialWithAClaimAtHomeIsShown) {
  Moments()[0].AdditionalAction = EStepAdditionalAction::EnableManualClaim;
  OpenGadgets();
  EXPECT_TRUE(App->FramesUntil([] { return CanRead(Words); }));
}

// At home the player can do anything until they return to the tutorial's screen.
TEST_F(LessonTest, GoingHomeWithoutTheTutorialsActionIsAllowed) {
  ASSERT_NO_FATAL_FAILURE(LetItStepAside());
  TutorialStepConfig& moment = Moments()[1];
  moment.OverlayType = ETutorialOverlayType::NoOverlay;
  moment.StepBehaviour = EStepBehaviour::MessageBasedAdvanceStep;
  moment.MessageType = "OnCharacterXpPotUsed";
  Tap("Heroes");
  ASSERT_TRUE(App->FramesUntil([] { return Shows("COLLECTION") && CanRead(Words); })) << Texts();
  Wait(1);
  Tap("Home");
  ASSERT_TRUE(App->FramesUntil([] { return IsHome(); }, 200)) << Texts();
  App->Frames(2);
  LeaveNews();
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("OK"); }, 200)) << "the popup hasn't opened: " << Texts();
  Wait(3);
  PressBackKey();
  ASSERT_TRUE(App->FramesUntil([] { return !Shows("ALLIANCE_KICK_FEEDBACK"); }, 200))
      << "the back key must close the popup";
  Tap("BATTLE");
  ASSERT_TRUE(App->FramesUntil([] { return Shows("GAME_MODES"); }, 200)) << Texts();
  Wait(3);
  PressBackKey();
  ASSERT_TRUE(App->FramesUntil([] { return IsHome(); }, 200)) << "the back key must lead home: " << Texts();
  Tap("Heroes");
  EXPECT_TRUE(App->FramesUntil([] { return Shows("COLLECTION") && CanRead(Words); }, 200)) << Texts();
  Wait(1);
  Tap("Home");
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("BATTLE"); }, 200)) << Texts();
  Tap("BATTLE");  // at once
  Wait(3);
  ASSERT_TRUE(Shows("GAME_MODES")) << Texts();
  PressBackKey();
  EXPECT_TRUE(App->FramesUntil([] { return IsHome(); }, 200))
      << "the tutorial must not continue if the player only passed through the town: " << Texts();
}

// Without a potion the player could never get past this text.
TEST_F(LessonTest, ATutorialTextThatSendsThePlayerAwayIsShownOnce) {
  auto& moments = Moments();
  moments.resize(2, moments[0]);
  moments[0].ForcedUIState = true;
  moments[0].StepBehaviour = EStepBehaviour::MessageBasedAdvanceStep;
  moments[0].MessageType = "OnCharacterXpPotUsed";
  moments[0].Markers = {{"home_collection", {ETutorialMarkerBehaviour::Highlight}}};
  OpenGadgets();
  ASSERT_TRUE(App->FramesUntil([] { return CanRead(Words) && CanTap("Heroes"); }));
  Morvent::UIManager::Instance().ChangeState("ALLIANCE_KICK_FEEDBACK");
  Wait(3);
  Tap("OK");
  ASSERT_TRUE(App->FramesUntil([] { return CanRead(Words) && CanTap("Heroes"); }, 200))
      << "the text must stay until the player leaves: " << Texts();
  LeaveNews();
  Tap("Heroes");
  Wait(3);
  ASSERT_TRUE(Shows("COLLECTION")) << Texts();
  Tap("Home");
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("OK"); }, 300)) << "the popup hasn't opened: " << Texts();
  Tap("OK");
  Wait(3);
  EXPECT_TRUE(!CanRead(Words) && CanTap("BATTLE")) << Texts();
  Morvent::MessageRouter::RaiseMessage(OnCharacterXpPotUsed());
  EXPECT_TRUE(App->FramesUntil([] { return Place() == "gadgets 1" && CanRead(Words); }, 200))
      << "the tutorial must continue after the action";
}

TEST_F(LessonTest, ATutorialOpensAScreenWithAMissingButtonOnce) {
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
  ASSERT_TRUE(App->FramesUntil([] { return CanRead(Words); }, 200)) << "the tutorial must continue there: " << Texts();
  Morvent::UIManager::Instance().ChangeState("HOME");
  EXPECT_TRUE(App->FramesUntil([] { return Shows("COLLECTION") && CanRead(Words); }, 300))
      << "the tutorial must open its screen again: " << Texts();
}

TEST_F(LessonTest, WaitingPopupsOpenIfTheNextStepIsOnAnotherScreen) {
  AddLessonAt("COLLECTION");
  OpenGadgets();
  ASSERT_TRUE(App->FramesUntil([] { return CanRead(Words); }));
  LeaveNews();
  ASSERT_NO_FATAL_FAILURE(ReadFirstText());
  EXPECT_TRUE(App->FramesUntil([] { return CanTap("OK"); }, 200)) << Texts();
}

TEST_F(LessonTest, ANewHeroIsOfferedAfterASkippedStep) {
  AddLessonAt("COLLECTION");
  OpenGadgets();
  ASSERT_TRUE(App->FramesUntil([] { return CanRead(Words); }));
  TutorialManagerV2::CompleteAllSubsteps();
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Give(call, "piece_ember", 10); });
  Service<InventoryService>()->UpdatePlayerModels({});
  EXPECT_TRUE(App->FramesUntil([] { return Shows("MANUAL_CLAIM"); }, 300)) << Texts();
}

}  // namespace
}  // namespace Quib
