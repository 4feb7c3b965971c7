// The first tutorial out of its bundle, played by the service's operations, as the screens will do it.
#include <random>

#include "app/samples/server/Inventory.h"
#include "client/QuibPlatformFacade.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Features/Tutorial/TutorialMessages.h"
#include "source/Features/Tutorial/TutorialServiceOnline.h"
#include "source/Features/Tutorial/TutorialStepEntry.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Services/ClientServices.h"
#include "tests/support/RandomLives.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Samples::Mishap;

struct TutorialTest : StartedGame {
  Engine::Ref<TutorialServiceOnline> Service;
  Engine::Ref<TutorialGroupsController> Groups;
  std::string Finished;

  TutorialTest() { SetTags({}); }  // a new player
  std::vector<std::string> Tags() {
    const auto owned = Server.Player().Of<Samples::Inventory>();
    return owned->Items.PlayerTutorialConfigListResponse->PlayerTutorialConfigList.at(0).CompletedGroupTags;
  }
  void SetTags(const std::vector<std::string>& tags) {
    const auto owned = Server.Player().Of<Samples::Inventory>();
    owned->Items.PlayerTutorialConfigListResponse->PlayerTutorialConfigList.at(0).CompletedGroupTags = tags;
  }
  void Begin() {
    Start();
    ASSERT_TRUE(GoHome());
    Service = Locator().Resolve<ClientServices>()->Get<TutorialServiceOnline>();
    Groups = Service->GetGroupsController();
    Morvent::MessageRouter::AddListener<TutorialFinishedMessage>(
        [this](const TutorialFinishedMessage& message) { Finished += Engine::EnumName(message.StepType); });
  }
  std::string Place() const {
    return Groups->CurrentStep ? Groups->CurrentStep->TutorialStep + std::to_string(Groups->CurrentStepConfig) : "none";
  }
  void Advance() {
    const auto step = Groups->CurrentStep;
    Service->RequestTutorialStepComplete(step, Groups->CurrentStepConfig, false);
    Groups->AdvanceTutorial();
    if (Groups->CurrentStep && Groups->CurrentStep != step) Service->RequestTutorialStepStart(Groups->CurrentStep);
  }
};

TEST_F(TutorialTest, ARestartGoesOnWhereThePlayerWas) {
  Begin();
  EXPECT_FALSE(Groups->IsOnRailsCompleted());
  Groups->StartOnRailsTutorial();
  std::string way;
  for (int32_t i = 0; i < 4; ++i, Advance()) way += Place() + " ";
  EXPECT_EQ(way, "intro0 first_battle0 first_battle1 first_battle2 ");
  Begin();
  Groups->StartOnRailsTutorial();
  for (way.clear(); Groups->CurrentStep; Advance()) way += Place() + " ";
  EXPECT_EQ(way, "first_crate0 first_potion0 first_potion1 ");
  EXPECT_EQ(Finished, "Basics");
  EXPECT_TRUE(Groups->IsOnRailsCompleted());
  App->FramesUntil([&] { return !Tags().empty(); });
  EXPECT_TRUE(App->FramesUntil([&] { return Service->OnRailsTutorialCompleted(); }));
  Begin();
  Play(0.6);
  EXPECT_EQ(Server.Count("/tutorial/markAsComplete"), 1);
}

TEST_F(TutorialTest, WhatIsJumpedOverOrSkippedCountsAsDone) {
  Begin();
  Groups->StartOnRailsTutorial();
  Groups->AdvanceTutorial("first_potion");
  EXPECT_EQ(Place(), "first_potion0");
  std::string done;
  for (const auto& step : Groups->GetOnRailsSequence()) done += Service->IsStepCompleted(*step) ? "yes " : "no ";
  EXPECT_EQ(done, "yes yes yes no ");
  Service->RequestTutorialStepSkip(Groups->CurrentStep, {});
  EXPECT_EQ(Place(), "none");
  EXPECT_EQ(Finished, "Basics");
}

struct TutorialEndTest : TutorialTest, testing::WithParamInterface<Mishap> {};

TEST_P(TutorialEndTest, TheServerLearnsOfItAlsoWhenTheFirstCallFails) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  Begin();
  Server.Spoil("/tutorial/markAsComplete", GetParam(), 100);
  Groups->StartOnRailsTutorial();
  while (Groups->CurrentStep) Advance();
  App->FramesUntil([&] { return Server.Count("/tutorial/markAsComplete") > 0; });
  App.reset();
  Server.Heal();
  ASSERT_TRUE(Tags().empty());
  Begin();
  EXPECT_TRUE(App->FramesUntil([&] { return !Tags().empty(); }));
  EXPECT_TRUE(Groups->IsOnRailsCompleted());
}
INSTANTIATE_TEST_SUITE_P(Calls, TutorialEndTest, testing::Values(Mishap::Refused, Mishap::Fails, Mishap::Silence),
                         [](const auto& info) { return Engine::EnumName(info.param); });

TEST_F(TutorialTest, AnAnswerThatIsLostIsNotAskedForAgain) {
  Begin();
  Server.Spoil("/tutorial/markAsComplete", Mishap::Broken, 100);
  Groups->StartOnRailsTutorial();
  while (Groups->CurrentStep) Advance();
  ASSERT_TRUE(App->FramesUntil([&] {  // the game gives up
    return !Tags().empty() && Client::QuibPlatformFacade::Instance().CountPendingRequestByTag(0) == 0;
  }));
  Server.Heal();
  const int32_t told = Server.Count("/tutorial/markAsComplete");
  Begin();
  Play(0.6);
  EXPECT_EQ(Server.Count("/tutorial/markAsComplete"), told);
}

// He leaves, comes back, skips and jumps; the line is bad. The tutorial leads him to its end, and the server learns of it.
TEST_F(TutorialTest, HoweverHePlaysItEndsOnce) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  ForEachLife(3, 100, [this](uint32_t seed) {
    std::mt19937 random(seed);
    const auto draw = [&](uint32_t count) { return random() % count; };
    std::string story;
    SetTags({});
    Begin();
    for (const auto key :
         {EPersistentDataKey::TutorialCompletedStepsIds, EPersistentDataKey::TutorialOnRailsRecoveryStepKey,
          EPersistentDataKey::FtueMarkedAsCompletedInBackend}) {
      PlayerPrefsPersistenceService::DeleteSavedData(key);
    }
    PlayerPrefsPersistenceService::Save();
    Begin();
    Finished.clear();
    int32_t left = 0;  // the key of the step at which he goes on
    Groups->StartOnRailsTutorial();
    ASSERT_TRUE(Groups->CurrentStep) << story;
    for (int32_t step = 0; step < 200 && Groups->CurrentStep; ++step) {
      story += Place() + " ";
      if (Groups->CurrentStep->StepData.CanResumeTutorial) left = Groups->CurrentStep->Key;
      switch (draw(8)) {
        case 0: {
          Begin();
          Groups->StartOnRailsTutorial();
          ASSERT_TRUE(Groups->CurrentStep) << story;
          if (left) EXPECT_EQ(Groups->CurrentStep->Key, left) << story;
          break;
        }
        case 1:
          Service->RequestTutorialStepSkip(Groups->CurrentStep, {});
          break;
        case 2: {
          const auto sequence = Groups->GetOnRailsSequence();
          Groups->AdvanceTutorial(sequence[draw(uint32_t(sequence.size()))]->TutorialStep);
          break;
        }
        case 3:
          Server.Spoil("/tutorial/markAsComplete", Mishap(draw(5)), int32_t(1 + draw(3)));
          break;
        default:
          Advance();
      }
    }
    EXPECT_EQ(Finished, "Basics") << story;
    App->Frames(int32_t(draw(50)));
    Server.Heal();
    Begin();
    EXPECT_TRUE(App->FramesUntil([&] { return !Tags().empty(); })) << story;
    EXPECT_TRUE(Groups->IsOnRailsCompleted()) << story;
  });
}

TEST_F(TutorialTest, WithoutContentThePlayerIsToldInsteadOfWaitingForEver) {
  const std::string bundle = ContentHost::BundleFolder(BundleEntry::Types::FtueBundles, Samples::ContentVersion()) +
                             AssetBundlePaths::FTUE_BUNDLE_PATH;
  Server.Content().Serve(bundle, LoopbackServer::Page{"", 404});
  Start();
  EXPECT_TRUE(App->FramesUntil(
      [frame = 0]() mutable {
        for (const char* yes : {"Agree", "Accept"}) {
          if (++frame % 25 == 0 && Reads(yes)) Tap(yes);
        }
        return Reads("The game has to begin anew.");
      },
      3000));
  Samples::PublishContent(Server.Content());
  EXPECT_TRUE(GoHome());
}

TEST_F(TutorialTest, DamagedContentIsFetchedAnew) {
  Begin();
  const std::string file = AssetBundlePaths::AssetBundlesDownloadPath() + "/" + AssetBundlePaths::FTUE_BUNDLE_PATH;
  App.reset();
  ASSERT_TRUE(Engine::Files::Exists(file));
  Engine::Files::Write(file, "<html>Welcome to our hotel</html>");
  Begin();
  EXPECT_EQ(Service->TutorialVersion(), "3");

  const std::string list = Engine::Device().DataFolder + "/game_content/tutorial/tutorial.data";
  App.reset();
  std::string text = Engine::Files::ReadText(list);
  text.replace(text.find("LocalPath"), 1, "X");  // nobody knows any more where the content is
  Engine::Files::Write(list, text);
  Begin();
  EXPECT_EQ(Service->TutorialVersion(), "3");
}

}  // namespace
}  // namespace Quib
