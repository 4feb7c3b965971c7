#pragma once

#include <cmath>
#include <string>
#include <vector>

#include "engine/Application.h"
#include "engine/assets/Scenes.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"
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

  static bool Reads(const std::string& text) { return !LabelsWith(text).empty(); }
  void Tap(const std::string& text) { TapAt(MiddleOf(text)); }
  void Tap(const std::string& text, const std::string& neighbour) {  // of several the one in the same line
    const float line = MiddleOf(neighbour).Y;
    for (const Engine::Label* label : LabelsWith(text)) {
      if (std::abs(MiddleOf(*label).Y - line) < 1) return TapAt(MiddleOf(*label));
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
    Engine::Input::Press(place);
    Engine::Input::Release();
    App.Frames(2);
  }
  static Engine::Vector2 MiddleOf(const Engine::Label& label) {
    const auto corners = label.GetRect().WorldCorners();
    return {(corners[0].X + corners[2].X) / 2, (corners[0].Y + corners[2].Y) / 2};
  }
  static Engine::Vector2 MiddleOf(const std::string& text) {
    const auto labels = LabelsWith(text);
    if (labels.empty()) throw Engine::MissingError("Nobody can read " + text + " here.");
    return MiddleOf(*labels[0]);
  }
  static std::vector<Engine::Label*> LabelsWith(const std::string& text) {
    auto labels = Engine::Scenes::FindAll<Engine::Label>();
    std::erase_if(labels, [&](Engine::Label* label) {
      if (label->Text != text) return true;
      const auto hits = Engine::EventSystem::HitsAt(MiddleOf(*label));
      return hits.empty() || hits[0] != &label->Owner();
    });
    return labels;
  }
};
