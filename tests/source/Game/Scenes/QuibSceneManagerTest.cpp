#include "source/Game/Scenes/QuibSceneManager.h"

#include <gtest/gtest.h>

#include <set>

#include "framework/Locator/ServiceFactory.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Game/Scenes/SceneFinishedLoadMessage.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "tests/support/TestScene.h"

namespace Quib {
namespace {

using Morvent::UIManager;
using Names = std::set<std::string>;

struct QuibSceneManagerTest : testing::Test, TestScene {
  QuibStateManager* States = nullptr;
  QuibSceneManager* Scenes = nullptr;
  std::string Finished;

  QuibSceneManagerTest() {
    Folder.Write("BuiltIn/data/SceneConfiguration.asset", R"({ "type": "QuibSceneConfiguration", "_gameScenes": [
      { "State": "Initialization", "TargetScenes": ["first"] },
      { "State": "GameLoading", "TargetScenes": ["scene_loading"] },
      { "State": "Home", "TargetScenes": ["scene_ui", "home"] },
      { "State": "Gacha", "TargetScenes": ["scene_ui", "home", "wheel"] },
      { "State": "GiftGrab", "TargetScenes": ["scene_ui", "gifts"] },
      { "State": "Pranking", "TargetScenes": ["scene_ui", "battle"] } ] })");
    Folder.Write("BuiltIn/reset_cover.template", R"({ "type": "Template", "name": "Cover", "ResetCover": {} })");
    for (const char* name : {"scene_loading", "home", "gifts", "battle", "shop", "letter"}) {
      AddScene(name, R"({ "name": "root of )" + std::string(name) + "\" }");
    }
    AddScene("wheel", Popup("PRIZE"));
    AddScene("scene_ui", R"({ "name": "Screens", "UISceneBinder": { "UISceneBindConfig": { "SceneMap": [
      { "UIState": "SHOP", "Scene": "shop" }, { "UIState": "LETTER", "Scene": "letter" } ] } } }, )" +
                             Popup("MESSAGE"));
    Load(R"({ "name": "start" })");
    States = Glidan::ServiceFactory::Instance().Resolve<QuibStateManager>().Get();
    Scenes = Glidan::ServiceFactory::Instance().Resolve<QuibSceneManager>().Get();
    Morvent::MessageRouter::AddListener<SceneFinishedLoadMessage>([this](const SceneFinishedLoadMessage& message) {
      Finished += Engine::EnumName(message.OldState) + ">" + Engine::EnumName(message.NewState) + " ";
    });
    for (const char* state : {"LOADING_01", "LOADING_INTRO"}) UIManager::Instance().RegisterState(2, state);
    for (const char* state : {"FORCE_UPDATE", "PLAYER_BANNED"}) UIManager::Instance().RegisterState(7, state);
  }
  static std::string Popup(const std::string& state) {
    return R"({ "name": "Popup", "QuibView": {}, "ViewConfiguration": { "_showOnStateList": [")" + state + "\"] } }";
  }
  static Names Loaded() {
    Names names;
    for (const Engine::Scene* scene : Engine::World::Scenes()) {
      if (scene->IsLoaded() && !Engine::World::IsKept(*scene)) names.insert(scene->Name);
    }
    return names;
  }
  void Go(GameState state, int32_t frames = 200) {
    States->RequestStateChange(state);
    App->Frames(frames);
  }
};

TEST_F(QuibSceneManagerTest, AStateLoadsMissingScenesAndUnloadsOthers) {
  Go(GameState::GameLoading);
  EXPECT_EQ(Loaded(), (Names{"scene_loading"}));
  Go(GameState::Home);
  EXPECT_EQ(Loaded(), (Names{"scene_ui", "home"}));
  EXPECT_EQ(Engine::Scenes::Active()->Name, "home");
  EXPECT_TRUE(UIManager::Instance().CurrentStates().empty());  // the loading screen is closed
  Go(GameState::Gacha);                                        // all scenes that are loaded, and one more
  EXPECT_EQ(Loaded(), (Names{"scene_ui", "home", "wheel"}));
  Go(GameState::Gacha);
  Go(GameState::Authenticating);  // has no scenes
  Go(GameState::Home);
  EXPECT_EQ(Loaded(), (Names{"scene_ui", "home"}));
  EXPECT_EQ(Finished, "Initialization>GameLoading GameLoading>Home Home>Gacha Authenticating>Home ");
}

TEST_F(QuibSceneManagerTest, TheScenesOfOpenScreensStayLoaded) {
  UIManager::Instance().RegisterState(0, "SHOP");
  UIManager::Instance().RegisterState(1, "LETTER");
  Go(GameState::Home);
  UIManager::Instance().ChangeState("SHOP");
  App->Frames(5);
  Go(GameState::Gacha);
  EXPECT_EQ(Loaded(), (Names{"scene_ui", "home", "wheel", "shop"}));  // the shop still shows
  Go(GameState::Home, 1);
  UIManager::Instance().DisableLayer(0);
  UIManager::Instance().ChangeState("LETTER");  // for the new game state, whose scenes are still being loaded
  App->Frames(200);
  EXPECT_EQ(Loaded(), (Names{"scene_ui", "home", "letter"}));
  UIManager::Instance().DisableLayer(1);
  Go(GameState::Gacha);
  EXPECT_EQ(Loaded(), (Names{"scene_ui", "home", "wheel"}));
}

TEST_F(QuibSceneManagerTest, APopupClosesWithItsScene) {
  auto& screens = UIManager::Instance();
  screens.RegisterState(1, "PRIZE");
  screens.RegisterState(3, "MESSAGE");
  for (int32_t frames : {0, 1}) {  // also a popup that opens while its scene is about to be unloaded
    Go(GameState::Gacha);
    screens.ChangeState("MESSAGE");
    if (frames == 0) screens.ChangeState("PRIZE");
    Go(GameState::Home, frames);
    if (frames > 0) screens.ChangeState("PRIZE");
    App->Frames(200);
    EXPECT_EQ(screens.CurrentStates(), (std::vector<std::string>{"MESSAGE"})) << frames << " frames";
  }
}

bool _isBattleReady = false;
const QuibSceneManager::ReadyCondition _battle(GameState::Pranking, [] { return _isBattleReady; });

TEST_F(QuibSceneManagerTest, SomeStatesAreShownOnlyOnceTheyAreReady) {
  Go(GameState::Home);
  Scenes->FinishSceneLoad();  // too early to count
  Go(GameState::Pranking);
  EXPECT_EQ(UIManager::Instance().CurrentStates(), (std::vector<std::string>{"LOADING_01"}));
  Scenes->FinishSceneLoad();
  App->Frames(10);
  EXPECT_EQ(std::exchange(Finished, ""), "Initialization>Home ");
  _isBattleReady = true;
  App->Frames(10);
  EXPECT_EQ(std::exchange(Finished, ""), "Home>Pranking ");
  EXPECT_TRUE(UIManager::Instance().CurrentStates().empty());

  Go(GameState::GiftGrab);  // never reports that it is ready
  Go(GameState::Home);
  Scenes->FinishSceneLoad();
  App->Frames(10);
  EXPECT_EQ(Finished, "GiftGrab>Home ");
}

TEST_F(QuibSceneManagerTest, OverlappingChangesEndInTheLastState) {
  const GameState states[] = {GameState::Home, GameState::Gacha, GameState::GameLoading, GameState::Initialization};
  for (int32_t frames = 0; frames < 60; ++frames) {
    for (GameState state : states) Go(state, frames);
    Go(GameState::Home);
    EXPECT_EQ(Loaded(), (Names{"scene_ui", "home"})) << frames << " frames";
  }
}

TEST_F(QuibSceneManagerTest, APreloadedSceneWaitsForItsState) {
  Scenes->PreloadScene("home");
  Scenes->PreloadScene("home");
  Scenes->PreloadScene("wheel");
  Go(GameState::GameLoading);
  EXPECT_EQ(Loaded(), (Names{"scene_loading"}));
  EXPECT_FALSE(Scenes->AreScenesLoadedForGameState(GameState::Home));
  Go(GameState::Home);
  EXPECT_TRUE(Scenes->AreScenesLoadedForGameState(GameState::Home));
  EXPECT_FALSE(Scenes->ActivatePreloadedScene("home"));  // the scene is in use, so it no longer counts as preloaded
  EXPECT_FALSE(Scenes->ActivatePreloadedScene("wheel"));
  App->Frames(2);
  EXPECT_TRUE(Scenes->ActivatePreloadedScene("wheel"));
  EXPECT_FALSE(Scenes->ActivatePreloadedScene("wheel"));
  EXPECT_EQ(Loaded(), (Names{"scene_ui", "home", "wheel"}));
}

TEST_F(QuibSceneManagerTest, FatalErrorsHaveTheirOwnScreens) {
  ErrorNotificationMessage message;
  message.Behaviour = EErrorBehaviour::PlayerOrDeviceBanned;
  Morvent::MessageRouter::RaiseMessage(message);
  EXPECT_EQ(UIManager::Instance().CurrentStates(), (std::vector<std::string>{"PLAYER_BANNED"}));
  message.Behaviour = EErrorBehaviour::Message;
  Morvent::MessageRouter::RaiseMessage(message);
  EXPECT_EQ(UIManager::Instance().CurrentStates(), (std::vector<std::string>{"PLAYER_BANNED"}));
}

int32_t _resets = 0;
const QuibSceneManager::ResetStep _step(8, [] {
  ++_resets;
  Glidan::ServiceFactory::Instance().Resolve<QuibSceneManager>()->ResetGame();  // a reset within a reset is ignored
  throw Engine::Error("This one fails.");
});

TEST_F(QuibSceneManagerTest, TheGameCanRestartAtAnyMoment) {
  for (int32_t frames = 0; frames < 30; ++frames) {
    Go(GameState::Home, frames);
    Engine::Time::SetScale(0);  // a battle that was halted
    Scenes->ResetGame();
    EXPECT_EQ(Engine::Time::Scale(), 1);
    App->Frames(3);
    EXPECT_EQ(Loaded(), (Names{"first"})) << frames << " frames";
    Glidan::ServiceFactory::Instance().Reset();  // as the start does then
    States = Glidan::ServiceFactory::Instance().Resolve<QuibStateManager>().Get();
    Scenes = Glidan::ServiceFactory::Instance().Resolve<QuibSceneManager>().Get();
    EXPECT_EQ(_resets, frames + 1);
  }
  Go(GameState::Home);
  EXPECT_EQ(Loaded(), (Names{"scene_ui", "home"}));
}

TEST_F(QuibSceneManagerTest, APictureCoversOldScreensUntilTheLoadingSceneIsLoaded) {
  Go(GameState::Home);
  Scenes->ResetGame();
  EXPECT_TRUE(Engine::Scenes::FindObject("Cover"));
  App->Frames(3);
  EXPECT_TRUE(Engine::Scenes::FindObject("Cover"));
  Engine::Scenes::Load("scene_loading", Engine::SceneMode::Additive);
  App->Frames(3);
  EXPECT_FALSE(Engine::Scenes::FindObject("Cover"));
}

TEST_F(QuibSceneManagerTest, ALockFromBeforeARestartHasNoEffectAfterwards) {
  for (const char* state : {"BLOCKER", "BLOCKER_LOADING"}) UIManager::Instance().RegisterState(6, state);
  auto before = UIManagerUtils::Lock(true);
  Scenes->ResetGame();
  App->Frames(3);
  EXPECT_TRUE(UIManager::Instance().CurrentStates().empty());
  const auto now = UIManagerUtils::Lock();
  before = nullptr;
  EXPECT_EQ(UIManager::Instance().CurrentStates(), (std::vector<std::string>{"BLOCKER"}));
}

}  // namespace
}  // namespace Quib
