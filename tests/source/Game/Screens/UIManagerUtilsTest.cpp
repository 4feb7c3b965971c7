#include "source/Game/Screens/UIManagerUtils.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/core/Log.h"
#include "framework/Framework.h"
#include "framework/UI/UIManager.h"
#include "source/Game/Queue/RestartGameToUpdatePopupQueueCommand.h"
#include "source/Game/Screens/UIStateConstants.h"

using namespace Quib;
using Morvent::UIManager;

namespace {
struct UIManagerUtilsTest : testing::Test {
  UIManagerUtilsTest() {
    Morvent::AddFramework();
    App.emplace();
    App->Start();
    const std::pair<int32_t, const char*> states[] = {{0, "HOME"},
                                                      {0, "SHOP"},
                                                      {0, "END_MATCH_OF_A_NEW_MODE"},
                                                      {1, "ALLIANCE_SEARCH"},
                                                      {1, "GENERIC_MESSAGE_POPUP_LAYER_1"},
                                                      {6, "BLOCKER"},
                                                      {6, "BLOCKER_LOADING"},
                                                      {8, "LOADING_ZIPPLET"},
                                                      {8, "FORCE_UPDATE"},
                                                      {4, "GENERIC_MESSAGE_POPUP_LAYER_4"}};
    for (const auto& [layer, state] : states) Manager().RegisterState(layer, state);
  }
  static UIManager& Manager() { return UIManager::Instance(); }
  static void Show(std::initializer_list<const char*> states) {
    for (int32_t layer = 0; layer < 9; ++layer) Manager().DisableLayer(layer);
    for (const char* state : states) Manager().ChangeState(state);
  }
  std::optional<Engine::Application> App;
};
}  // namespace

TEST_F(UIManagerUtilsTest, HomeIsDetectedOnlyWithoutOtherScreens) {
  struct {
    std::initializer_list<const char*> Shown;
    bool IsOnlyHome;
  } cases[] = {{{}, false},
               {{"HOME"}, true},
               {{"HOME", "LOADING_ZIPPLET"}, true},
               {{"HOME", "BLOCKER", "LOADING_ZIPPLET"}, false},
               {{"HOME", "ALLIANCE_SEARCH"}, false},
               {{"LOADING_ZIPPLET"}, false},
               {{"SHOP"}, false}};
  for (const auto& [shown, isOnlyHome] : cases) {
    Show(shown);
    EXPECT_EQ(UIManagerUtils::IsAtHomeScreenUIStateOnly(), isOnlyHome) << Manager().CurrentStates().size();
    EXPECT_EQ(UIManagerUtils::IsAtOneOfTheseStatesOnly({"ARENA", "home"}), isOnlyHome);
    EXPECT_FALSE(UIManagerUtils::IsAtOneOfTheseStates({"ARENA", "home"}));
  }
  Show({"HOME", "ALLIANCE_SEARCH"});
  EXPECT_TRUE(UIManagerUtils::IsAtAnyAllianceScreenUIStateOnly());
  EXPECT_TRUE(UIManagerUtils::IsAtOneOfTheseStates(std::vector<std::string>{"SHOP", "HOME"}));
  EXPECT_FALSE(UIManagerUtils::IsAtOneOfTheseStates(std::vector<std::string>()));
  EXPECT_FALSE(UIManagerUtils::IsStatBoostState());
}

TEST_F(UIManagerUtilsTest, EndScreensAreRecognizedByTheirNames) {
  for (const char* state : {"HOME", "END_MATCH_OF_A_NEW_MODE"}) {
    const bool isEnd = state != std::string_view("HOME");
    Show({state});
    EXPECT_EQ(UIManagerUtils::IsAtUIState(UIStateConstants::END_MATCH_ANY), isEnd);
    EXPECT_EQ(UIManagerUtils::IsAtOneOfTheseStates(UIStateConstants::INTERSTITIAL_PROHIBITED_STATES), isEnd);
    EXPECT_EQ(RestartGameToUpdatePopupQueueCommand::IsInBattle(), isEnd);
    EXPECT_FALSE(UIManagerUtils::IsAtUIState("END_MATCH_"));
  }
}

using States = std::vector<std::string>;

TEST_F(UIManagerUtilsTest, TheScreenIsLockedUntilTheLastCallHasEnded) {
  Show({"HOME"});
  Engine::Callback<void()> buying = [lock = UIManagerUtils::Lock()] {};
  EXPECT_EQ(Manager().CurrentStates(), (States{"HOME", "BLOCKER", "LOADING_ZIPPLET"}));
  Engine::Callback<void()> opening = [lock = UIManagerUtils::Lock(true)] {};
  EXPECT_EQ(Manager().CurrentStates(), (States{"HOME", "BLOCKER_LOADING", "LOADING_ZIPPLET"}));
  opening = {};
  // The remaining call needs no loading wheel.
  EXPECT_EQ(Manager().CurrentStates(), (States{"HOME", "BLOCKER", "LOADING_ZIPPLET"}));
  buying = {};
  EXPECT_EQ(Manager().CurrentStates(), States{"HOME"});
}

TEST_F(UIManagerUtilsTest, ALockDoesNotCloseOtherScreens) {
  Show({"HOME", "FORCE_UPDATE"});
  auto lock = UIManagerUtils::Lock();
  EXPECT_EQ(Manager().CurrentStates(), (States{"HOME", "BLOCKER", "FORCE_UPDATE"}));
  lock = nullptr;
  EXPECT_EQ(Manager().CurrentStates(), (States{"HOME", "FORCE_UPDATE"}));
  lock = UIManagerUtils::Lock();
  Show({"SHOP", "FORCE_UPDATE"});  // closes all layers, including that of the lock
  lock = nullptr;
  EXPECT_EQ(Manager().CurrentStates(), (States{"SHOP", "FORCE_UPDATE"}));
}

TEST_F(UIManagerUtilsTest, AShortLockIsRemovedDespiteACooldown) {
  Manager().SetStateChangeCooldown(0.5f);
  for (int32_t i = 0; i < 3; ++i) const auto lock = UIManagerUtils::Lock(true);
  App->Frames(60);
  EXPECT_EQ(Manager().CurrentStates(), States());
}

TEST_F(UIManagerUtilsTest, StatesOfLayersAreFound) {
  EXPECT_EQ(UIManagerUtils::GetStateOnHigherLayer(), "");
  EXPECT_EQ(UIManagerUtils::GetStateOnHigherLayer({"NOWHERE", "SHOP", "HOME"}), "SHOP");
  EXPECT_EQ(UIManagerUtils::IsAtOnLayer("NOWHERE"), -1);
  EXPECT_FALSE(UIManagerUtils::CreateChangeToCurrentStateAction(0));
  Manager().ChangeState("SHOP", "gems");
  auto goBack = UIManagerUtils::CreateChangeToCurrentStateAction(0);
  Show({"HOME", "BLOCKER"});
  EXPECT_EQ(UIManagerUtils::GetStateOnHigherLayer(), "BLOCKER");
  goBack();
  EXPECT_EQ(UIManagerUtils::GetActiveStateOnLayer(0), "SHOP");
  EXPECT_EQ(UIManagerUtils::GetContextForState("SHOP"), Engine::Any("gems"));
}

TEST_F(UIManagerUtilsTest, MessagesAreShownOnLayersThatSupportThem) {
  struct {
    int32_t Requested, Shown;
  } cases[] = {{1, 1}, {4, 4}, {0, 1}, {5, 4}};
  for (auto [requested, shown] : cases) {
    Show({});
    UIManagerUtils::MessageBox({.Title = "Full", .Message = "No more"}, requested);
    const auto context = UIManagerUtils::GetContextForState(Manager().CurrentStates().at(0));
    const auto& data = context.Get<GenericMessagePopupData>();
    EXPECT_EQ(Manager().CurrentStates().at(0), "GENERIC_MESSAGE_POPUP_LAYER_" + std::to_string(shown));
    EXPECT_EQ(data.SelectedLayer, shown);
    EXPECT_EQ(data.Message, "No more");
    EXPECT_FALSE(data.HasCancelButton);
    EXPECT_EQ(Engine::Log::Lines().empty(), requested == shown);
    Engine::Log::Clear();
  }
}
