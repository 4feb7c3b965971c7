#pragma once

#include <cmath>
#include <optional>
#include <string>

#include "app/samples/game/VisibleTexts.h"
#include "engine/Application.h"
#include "engine/device/Device.h"
#include "framework/UI/AbstractView.h"
#include "framework/UI/UIManager.h"
#include "framework/UI/ViewConfiguration.h"

// What a player reads and does in the game that is running. All but Touch let the frames go on.
struct Hands {
  static void Wait(float seconds = 0.5f) {
    Engine::Application::Running().Frames(int32_t(std::lround(seconds / 0.02f)));
  }
  static bool Reads(const std::string& text) { return !VisibleTexts::With(text).empty(); }
  // The screen of this state is there, and nothing lies over its middle.
  static bool Sees(const std::string& state) {
    const auto current = Morvent::UIManager::Instance().CurrentStates();
    if (std::ranges::find(current, state) == current.end()) return false;
    const auto& device = Engine::Device();
    const auto hits = Engine::EventSystem::HitsAt({float(device.ScreenWidth) / 2, float(device.ScreenHeight) / 2});
    for (Morvent::AbstractView* view : Engine::Scenes::FindAll<Morvent::AbstractView>()) {
      const auto& states = view->Configuration().ShowOnStateList();
      if (!view->IsVisible() || std::ranges::find(states, state) == states.end()) continue;
      return hits.empty() || hits[0]->IsBelow(view->Owner());
    }
    return false;
  }
  // A tap where no frame may pass, as in the condition of FramesUntil.
  static void Touch(const std::string& text) { VisibleTexts::TapAt(VisibleTexts::MiddleOf(text)); }
  static void Tap(const std::string& text) { TapAt(VisibleTexts::MiddleOf(text)); }
  // Of several equal buttons the one in the same row: Tap("Claim", "Win 3 battles").
  static void Tap(const std::string& text, const std::string& neighbour) {
    const float line = VisibleTexts::MiddleOf(neighbour).Y;
    float nearest = float(Engine::Device().ScreenHeight) / 20;  // two lines of a row are that far apart
    std::optional<Engine::Vector2> found;
    for (const Engine::Label* label : VisibleTexts::With(text)) {
      const Engine::Vector2 place = VisibleTexts::MiddleOf(*label);
      if (std::abs(place.Y - line) > nearest) continue;
      nearest = std::abs(place.Y - line);
      found = place;
    }
    if (!found) throw Engine::MissingError("There is no " + text + " beside " + neighbour + ".");
    TapAt(*found);
  }
  static void PressBackKey() {
    Engine::Input::PressKey("escape");
    Engine::Application::Running().Frame();
  }
  static void Swipe(Engine::Vector2 from, Engine::Vector2 to) {  // in a tenth of a second
    auto& game = Engine::Application::Running();
    Engine::Input::Press(from);
    for (int32_t step = 1; step <= 5; ++step) {
      game.Frame();
      Engine::Input::Move(from + (to - from) * (float(step) / 5));
    }
    game.Frame();
    Engine::Input::Release();
    game.Frame();
  }

 private:
  static void TapAt(Engine::Vector2 place) {
    VisibleTexts::TapAt(place);
    Engine::Application::Running().Frames(2);
  }
};
