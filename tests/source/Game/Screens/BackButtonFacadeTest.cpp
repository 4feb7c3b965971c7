#include "source/Game/Screens/BackButtonFacade.h"

#include <gtest/gtest.h>

#include "framework/Locator/ServiceFactory.h"
#include "framework/UI/UIManager.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "tests/support/TestScene.h"

namespace {

using Morvent::UIManager;

struct BackButtonFacadeTest : testing::Test, TestScene {
  BackButtonFacadeTest() {
    Load("");
    for (const char* state : {"HOME", "SHOP", "MAP", "TEAM", "VADOV"}) UIManager::Instance().RegisterState(0, state);
    UIManager::Instance().RegisterState(1, "POPUP");
    Game = Glidan::ServiceFactory::Instance().Resolve<Quib::QuibStateManager>();
    Game->RequestStateChange(Quib::GameState::Home);
    Back = Glidan::ServiceFactory::Instance().Resolve<Quib::BackButtonFacade>();
  }
  static void Enter(const std::string& state, const Engine::Any& context = {}) {
    UIManager::Instance().ChangeState(state, context);
  }
  std::string GoBack() {
    Back->GoBack();
    const auto [state, context] = UIManager::Instance().CurrentStateContextMap().at(0);
    return context.IsNone() ? state : state + "(" + context.ToText() + ")";
  }
  Engine::Ref<Quib::QuibStateManager> Game;
  Engine::Ref<Quib::BackButtonFacade> Back;
};

TEST_F(BackButtonFacadeTest, BackLeadsThroughTheMainScreensToHome) {
  Enter("MAP");
  Enter("HOME", "first");
  Enter("SHOP", "sword");
  Enter("POPUP");
  Game->RequestStateChange(Quib::GameState::Pranking);
  Enter("VADOV");  // a battle is no place to come back to
  Game->RequestStateChange(Quib::GameState::Home);
  Enter("MAP");
  UIManager::Instance().DisableLayer(0);
  EXPECT_EQ(GoBack(), "SHOP(sword)");
  EXPECT_EQ(GoBack(), "HOME(first)");
  EXPECT_EQ(GoBack(), "HOME");
  EXPECT_EQ(Problems(), "");
}

TEST_F(BackButtonFacadeTest, ReturningToThePreviousScreenAddsNoSecondEntry) {
  Enter("HOME");
  Enter("SHOP", "sword");
  Enter("MAP");
  Back->RemoveLastStateEntry();
  Enter("SHOP", "sword");
  EXPECT_EQ(GoBack(), "HOME");
}

TEST_F(BackButtonFacadeTest, ListenersAreCalledBeforeGoingBack) {
  std::string calls;
  Engine::Callback<void()> note = [&calls] { calls += "back "; };
  Back->AddBeforeBackButtonListener(note);  // is ignored: there is no screen yet
  Enter("HOME");
  Enter("SHOP");
  Back->AddBeforeBackButtonListener(note);
  Back->AddBeforeBackButtonListener(note);
  Back->RemoveBeforeBackButtonListener(note);
  Back->SetCurrentSnapshotChangeStateHandler([&calls](const Quib::BackButtonStateSnapshot& snapshot) {
    calls += snapshot.State + " ";
    throw Engine::Error("no way back");
  });
  Enter("MAP");
  EXPECT_THROW(Back->GoBack(), Engine::Error);
  EXPECT_EQ(calls, "back SHOP ");
  EXPECT_FALSE(Back->IsGoingBack());
  Enter("TEAM");
  EXPECT_EQ(GoBack(), "SHOP");
  EXPECT_EQ(calls, "back SHOP ");
}

TEST_F(BackButtonFacadeTest, AScreenCanRedirectTheReturn) {
  Enter("HOME");
  Enter("SHOP");
  Back->SetCurrentSnapshotChangeStateHandler([](const Quib::BackButtonStateSnapshot&) { Enter("MAP"); });
  Enter("TEAM");
  EXPECT_EQ(GoBack(), "MAP");
  Enter("SHOP", "sword");  // a new visit
  Enter("TEAM");
  EXPECT_EQ(GoBack(), "SHOP(sword)");
}

TEST_F(BackButtonFacadeTest, AScreenCanGoBackWhileItOpens) {
  Back->Dispose();
  UIManager::Instance().OnAfterViewStateChange.Add(
      [this](const std::string&, const std::string& next, int32_t, const Engine::Any&) {
        if (next == "TEAM") Back->GoBack();
      });
  auto late = Engine::MakeOwned<Quib::BackButtonFacade>();  // this facade is notified of each state after the screen
  Back = late.get();
  Enter("HOME");
  Enter("SHOP");
  Enter("MAP");
  Enter("TEAM");
  EXPECT_EQ(UIManager::Instance().CurrentStates()[0], "MAP");
  EXPECT_EQ(GoBack(), "SHOP");
}

TEST_F(BackButtonFacadeTest, AfterABattleTheWayBackIsTheSame) {
  Enter("HOME");
  Enter("SHOP", 7);
  Enter("MAP");
  Back->SaveBeforeTeamSelectionState();
  for (int battle = 0; battle < 2; ++battle) {
    Enter("TEAM");
    Back->ClearStack();
    Back->ReloadBeforeBattleState();
    EXPECT_EQ(UIManager::Instance().CurrentStates()[0], "MAP");
    EXPECT_EQ(GoBack(), "SHOP(7)");
    EXPECT_EQ(GoBack(), "HOME");
  }
}

TEST_F(BackButtonFacadeTest, ADelayedReturnAddsNoNewEntry) {
  Enter("HOME");
  Enter("SHOP");
  Enter("MAP");
  UIManager::Instance().SetStateChangeCooldown(0.5f);
  Enter("TEAM");
  EXPECT_EQ(GoBack(), "TEAM");
  App->Frames(6, 0.1f);
  EXPECT_EQ(UIManager::Instance().CurrentStates()[0], "MAP");
  UIManager::Instance().SetStateChangeCooldown(0);
  App->Frames(6, 0.1f);
  EXPECT_EQ(GoBack(), "SHOP");
}

}  // namespace
