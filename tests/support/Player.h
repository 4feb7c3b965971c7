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
#include "tests/support/UnknownNames.h"

// The game from one of its scenes on, with a player before it who reads what lies uncovered on the screen and taps it.
struct Player {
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
  void Wait(float seconds = 0.5f) { App.Frames(int32_t(std::lround(seconds / 0.02f))); }

  static bool Reads(const std::string& text) { return !VisibleTexts::With(text).empty(); }
  void Tap(const std::string& text) { TapAt(PlaceOf(text)); }
  void Tap(const std::string& text, const std::string& neighbour) {  // of several the one in the same line
    const float line = PlaceOf(neighbour).Y;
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
  // What the log has said since the last call, and which names in the data nobody has, a line each.
  static std::string Problems() {
    std::string lines = TestScene::Problems();
    for (const std::string& line : UnknownNames()) lines += line + "\n";
    return lines;
  }

 private:
  static Engine::Vector2 PlaceOf(const std::string& text) {
    if (Reads(text)) return VisibleTexts::MiddleOf(text);
    throw Engine::MissingError("Nobody can read " + text + " here.\n" + Problems());
  }
  void TapAt(Engine::Vector2 place) {
    VisibleTexts::TapAt(place);
    App.Frames(2);
  }
};
