#pragma once

#include <gtest/gtest.h>

#include <optional>

#include "app/samples/game/VisibleTexts.h"
#include "app/samples/server/SampleServer.h"
#include "engine/Application.h"
#include "framework/Framework.h"
#include "framework/Locator/ServiceFactory.h"
#include "framework/UI/UIManager.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Scenes/SceneConstants.h"
#include "tests/support/TestFolder.h"

namespace Quib {

// The real client against a server of its own, with a player who wants to go home. The device remembers him from one
// start to the next.
struct StartedGame : testing::Test {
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
  // Says yes to whatever he is asked on the way, and presses the one button where something went wrong.
  bool GoHome(int32_t frames = 3000) {
    return App->FramesUntil(
        [&, frame = 0]() mutable {
          for (const char* yes : {"Agree", "Accept", "Retry", "OK"}) {
            if (++frame % 25 == 0 && !VisibleTexts::With(yes).empty()) Tap(yes);
          }
          return IsHome();
        },
        frames);
  }
  static bool IsHome() { return !VisibleTexts::With("Home").empty(); }

  static Glidan::ServiceFactory& Locator() { return Glidan::ServiceFactory::Instance(); }
  static void Reset() { Locator().Resolve<QuibSceneManager>()->ResetGame(); }
  static bool Shows(const std::string& state) {
    const auto states = Morvent::UIManager::Instance().CurrentStates();
    return std::ranges::find(states, state) != states.end();
  }
  static void Tap(const std::string& text) { VisibleTexts::TapAt(VisibleTexts::MiddleOf(text)); }
};

}  // namespace Quib
