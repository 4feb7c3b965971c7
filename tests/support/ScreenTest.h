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

// Starts the game with one of its scenes. Reads and taps only what isn't covered on the screen, like a player.
struct Player : Hands {
  Engine::Application App;

  // With a folder for `data`, the game's data is kept from one start to the next.
  explicit Player(const std::string& scene, const std::string& assets = "Assets", const std::string& data = "")
      : App((Morvent::AddFramework(),
             Engine::ApplicationSettings{.Assets = assets, .Data = data, .FirstScene = scene})) {
    App.Start();
    auto& services = Glidan::ServiceFactory::Instance();
    services.Resolve<Quib::QuibStateManager>()->RequestStateChange(Quib::GameState::Home);
    services.Resolve<Quib::BackButtonFacade>();
    Wait();
  }
  // Returns the messages in the log since the last call, and unknown names in the data, one per line.
  static std::string Problems() {
    std::string lines = TestScene::Problems();
    for (const std::string& line : UnknownNames()) lines += line + "\n";
    return lines;
  }
};

// A test of screens that need no server. Also fails if there are messages in the log or unknown names in the data.
//   struct StarScreensTest : ScreenTest {
//     StarScreensTest() : ScreenTest("sky") {}    // the name of a scene
//   };
struct ScreenTest : testing::Test, Player {
  explicit ScreenTest(const std::string& scene) : Player(scene) {}
  ~ScreenTest() override { EXPECT_EQ(Problems(), ""); }
};
