#pragma once

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "app/samples/game/Hands.h"
#include "engine/Application.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "tests/support/TestScene.h"
#include "tests/support/UnknownNames.h"

// The game from one of its scenes on, with a player before it who reads what lies uncovered on the screen and taps it.
struct Player : Hands {
  Engine::Application App;

  // With a folder for its data it remembers the last time.
  explicit Player(const std::string& scene, const std::string& assets = "Assets", const std::string& data = "")
      : App((Morvent::AddFramework(),
             Engine::ApplicationSettings{.Assets = assets, .Data = data, .FirstScene = scene})) {
    App.Start();
    auto& services = Glidan::ServiceFactory::Instance();
    services.Resolve<Quib::QuibStateManager>()->RequestStateChange(Quib::GameState::Home);
    services.Resolve<Quib::BackButtonFacade>();
    Wait();
  }
  // What the log has said since the last call, and which names in the data nobody has, a line each.
  static std::string Problems() {
    std::string lines = TestScene::Problems();
    for (const std::string& line : UnknownNames()) lines += line + "\n";
    return lines;
  }
};

// A test of screens that need no server. It also fails for whatever the log has said, and for names that nobody has.
struct ScreenTest : testing::Test, Player {
  explicit ScreenTest(const std::string& scene) : Player(scene) {}
  ~ScreenTest() override { EXPECT_EQ(Problems(), ""); }
};
