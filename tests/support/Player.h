#pragma once

#include <cmath>
#include <string>
#include <vector>

#include "app/samples/game/VisibleTexts.h"
#include "engine/Application.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "tests/support/TestScene.h"

// The game from one of its scenes on, with a player before it who reads what lies uncovered on the screen and taps it.
struct Player {
  Engine::Application App;

  explicit Player(const std::string& scene, const std::string& assets = "Assets")
      : App((Morvent::AddFramework(), Engine::ApplicationSettings{.Assets = assets, .FirstScene = scene})) {
    App.Start();
    auto& services = Glidan::ServiceFactory::Instance();
    services.Resolve<Quib::QuibStateManager>()->RequestStateChange(Quib::GameState::Home);
    services.Resolve<Quib::BackButtonFacade>();
    Wait();
  }
  void Wait(float seconds = 0.5f) { App.Frames(int32_t(std::lround(seconds / 0.02f))); }

  static bool Reads(const std::string& text) { return !VisibleTexts::With(text).empty(); }
  void Tap(const std::string& text) { TapAt(VisibleTexts::MiddleOf(text)); }
  void Tap(const std::string& text, const std::string& neighbour) {  // of several the one in the same line
    const float line = VisibleTexts::MiddleOf(neighbour).Y;
    for (const Engine::Label* label : VisibleTexts::With(text)) {
      const Engine::Vector2 place = VisibleTexts::MiddleOf(*label);
      if (std::abs(place.Y - line) < 1) return TapAt(place);
    }
    throw Engine::MissingError("There is no " + text + " beside " + neighbour + ".");
  }
  void PressBackKey() {
    Engine::Input::PressKey("escape");
    App.Frame();
  }
  void Swipe(Engine::Vector2 from, Engine::Vector2 to) {  // in a tenth of a second
    Engine::Input::Press(from);
    for (int32_t step = 1; step <= 5; ++step) {
      App.Frame();
      Engine::Input::Move(from + (to - from) * (float(step) / 5));
    }
    App.Frame();
    Engine::Input::Release();
    App.Frame();
  }
  static std::string Problems() { return TestScene::Problems(); }

 private:
  void TapAt(Engine::Vector2 place) {
    VisibleTexts::TapAt(place);
    App.Frames(2);
  }
};
