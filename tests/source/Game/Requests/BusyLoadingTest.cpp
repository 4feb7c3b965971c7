#include "source/Game/Requests/BusyLoading.h"

#include <gtest/gtest.h>

#include "framework/Locator/ServiceFactory.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Game/Requests/NetworkBusyStateMessage.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "tests/support/TestScene.h"

namespace {

using Quib::GameState;
using Quib::UIManagerUtils;

struct BusyLoadingTest : testing::Test, TestScene {
  BusyLoadingTest() {
    Load(R"({ "name": "Busy", "BusyLoading": {} })");
    auto& manager = Morvent::UIManager::Instance();
    manager.RegisterState(6, "BLOCKER");
    manager.RegisterState(8, "LOADING_ZIPPLET");
    manager.RegisterState(8, "FORCE_UPDATE");
    Game = Glidan::ServiceFactory::Instance().Resolve<Quib::QuibStateManager>();
  }
  // Returns whether the loading animation is shown ("x") or not (".") after each step: a slow request begins (+) or
  // ends (-), the intro begins (i) or ends (h).
  std::string Play(const std::string& steps) {
    std::string shown;
    for (const char step : steps) {
      if (step == 'i' || step == 'h') {
        Game->RequestStateChange(step == 'i' ? GameState::Intro : GameState::Home);
      } else {
        Morvent::MessageRouter::RaiseMessage(Quib::NetworkBusyStateMessage{step == '+'});
      }
      App->Frame();
      shown += UIManagerUtils::IsAtUIState("LOADING_ZIPPLET") ? 'x' : '.';
    }
    return shown;
  }
  Engine::Ref<Quib::QuibStateManager> Game;
};

TEST_F(BusyLoadingTest, TheLoadingAnimationIsShownDuringSlowRequests) {
  EXPECT_EQ(Play("-++--"), ".xxx.");
  EXPECT_EQ(Play("i+-+h-"), "....x.");
  EXPECT_EQ(Play("+i-h"), "xxx.");  // the request has ended during the intro
}

TEST_F(BusyLoadingTest, RequestsAndLocksShareTheLoadingAnimation) {
  Quib::SharedGuard lock = UIManagerUtils::Lock();
  EXPECT_EQ(Play("+-+"), "xxx");
  lock = nullptr;
  EXPECT_EQ(Play("+--"), "xx.");
}

TEST_F(BusyLoadingTest, TheForcedUpdateScreenStays) {
  Play("+");
  Morvent::UIManager::Instance().ChangeState("FORCE_UPDATE");
  Play("-+");
  { const Quib::SharedGuard lock = UIManagerUtils::Lock(); }
  Play("-");
  EXPECT_TRUE(UIManagerUtils::IsAtUIState("FORCE_UPDATE"));
}

}  // namespace
