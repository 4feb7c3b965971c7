// From the first frame to home, against a server.
#include <gtest/gtest.h>
#include <malloc.h>

#include "app/samples/server/SampleServer.h"
#include "engine/Application.h"
#include "engine/assets/Scenes.h"
#include "engine/core/Log.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"
#include "framework/Framework.h"
#include "framework/Locator/ServiceFactory.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Scenes/SceneConstants.h"
#include "source/Game/Services/BaseLoadingStep.h"
#include "tests/support/TestFolder.h"

namespace Quib {
namespace {

struct StartTest : testing::Test {
  Samples::SampleServer Server;
  TestFolder Folder;
  std::optional<Engine::Application> App;

  void Start() {
    App.reset();
    Morvent::AddFramework();
    App.emplace(Engine::ApplicationSettings{.Data = Folder.Path, .FirstScene = SceneConstants::SCENE_BOOTSTRAP});
    App->Start();
    Samples::SampleServer::Reach(Server.Address());
  }
  static bool Shows(const std::string& state) {
    const auto states = Morvent::UIManager::Instance().CurrentStates();
    return std::ranges::find(states, state) != states.end();
  }
  bool UntilShown(const std::string& state) {
    return App->FramesUntil([&] { return Shows(state); }, 3000);
  }
  bool UntilHome() {
    return App->FramesUntil(
        [&] {
          auto scenes = Glidan::ServiceFactory::Instance().Resolve<QuibSceneManager>(true);
          return scenes && scenes->IsSceneLoaded(SceneConstants::SCENE_HOME) && Shows("HOME") &&
                 !scenes->IsSceneLoaded(SceneConstants::SCENE_LOADING);
        },
        3000);
  }
  static void Tap(const std::string& name) {
    for (auto* label : Engine::Scenes::FindAll<Engine::Label>()) {
      if (label->Owner().Name == name) return Engine::EventSystem::Tap(label->Owner());
    }
    ADD_FAILURE() << "There is no " << name;
  }
};

TEST_F(StartTest, AFirstStartAsksForTheTermsAndALaterOneKnowsThePlayer) {
  Start();
  ASSERT_TRUE(UntilShown("TERMS_OF_SERVICE_POPUP"));
  App->Frames(10);
  Tap("Agree");
  ASSERT_TRUE(UntilShown("GDPR_EUROPE_POPUP"));
  App->Frames(10);
  Tap("Accept");
  EXPECT_TRUE(UntilShown("HOME"));
  EXPECT_EQ(AccountSystem::Instance().Owner(), "5f1d7c52");
  Start();
  EXPECT_TRUE(UntilShown("HOME"));
  EXPECT_EQ(Server.Count("/authentication/v2/login"), 1);
  EXPECT_EQ(AccountSystem::Instance().Name(), "Robin");
}

// Whatever a start leaves behind would add up.
TEST_F(StartTest, TheGameComesHomeAfterAHundredResetsAndOutOfEachStep) {
  Start();
  UntilShown("TERMS_OF_SERVICE_POPUP");
  App->Frames(10);
  Tap("Agree");
  UntilShown("GDPR_EUROPE_POPUP");
  App->Frames(10);
  Tap("Deny");
  ASSERT_TRUE(UntilHome());
  std::string stoppedAt;
  int32_t steps = 0;
  size_t memory = 0;
  for (int32_t reset = 0; reset < 100; ++reset) {
    Glidan::ServiceFactory::Instance().Resolve<QuibSceneManager>()->ResetGame();
    int32_t passed = 0;
    bool isInterrupted = false;
    App->Frames(2);
    Morvent::MessageRouter::AddListener<LoadingStepStartedMessage>([&](const LoadingStepStartedMessage& message) {
      if (passed++ != reset || isInterrupted) return;
      isInterrupted = true;
      steps = reset + 1;
      stoppedAt = Engine::TypeName(typeid(*message.Step));
      Glidan::ServiceFactory::Instance().Resolve<QuibSceneManager>()->ResetGame();
    });
    ASSERT_TRUE(UntilHome()) << "reset " << reset << ", " << stoppedAt;
    Engine::Log::Clear();
    if (reset == 50) memory = mallinfo2().uordblks;
  }
  EXPECT_GE(steps, 15);
  EXPECT_LT((mallinfo2().uordblks - memory) / 49, 6000u);  // the server's notes of the requests
}

}  // namespace
}  // namespace Quib
