#pragma once

#include <cmath>
#include <optional>
#include <string>

#include "app/samples/loopback/LoopbackServer.h"
#include "engine/Application.h"
#include "engine/assets/Scenes.h"
#include "engine/core/Error.h"
#include "engine/core/Time.h"
#include "engine/device/Device.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"
#include "framework/UI/AbstractView.h"
#include "framework/UI/UIManager.h"
#include "framework/UI/ViewConfiguration.h"
#include "sdk/qa/PandrelTestRunner.h"
#include "sdk/qa/TargetFinder.h"

// Acts and reads like a player in the running game. Every action except Touch runs some frames. Targets are found by
// their text, pictures by the name of their object: Tap("Close").
struct Hands {
  // True if the game accepts a tap now: it ignores taps that follow too fast.
  static bool IsTapAllowed() {
    const auto isAllowed = Kestrix::Pandrel::PandrelTestRunner::IsTapAllowed;
    return !isAllowed || isAllowed();
  }

  static bool CanRead(const std::string& text) { return !Finder::Labels(text).empty(); }
  static std::string Texts() {  // all visible texts: Robin | Claim
    std::string texts;
    for (const Engine::Label* label : Finder::Labels()) texts += (texts.empty() ? "" : " | ") + label->PlainText();
    return texts;
  }
  // True if the screen of this state is visible and nothing covers its middle.
  static bool CanSee(const std::string& state) {
    const auto current = Morvent::UIManager::Instance().CurrentStates();
    if (std::ranges::find(current, state) == current.end()) return false;
    const auto& device = Engine::Device();
    const auto hits = Engine::EventSystem::HitsAt({float(device.ScreenWidth) / 2, float(device.ScreenHeight) / 2});
    for (Morvent::AbstractView* view : Engine::Scenes::FindAll<Morvent::AbstractView>()) {
      const auto& states = view->Configuration().ShowOnStateList();
      if (!view->IsVisible() || std::ranges::find(states, state) == states.end()) continue;
      if (hits.empty() || hits[0]->IsBelow(view->Owner())) return true;  // others may be bars at its edges
    }
    return false;
  }

  static bool CanTap(const std::string& target) { return !Finder::Places(target).empty(); }
  static void Touch(const std::string& target) { Press(Finder::PlaceOf(target)); }  // for the condition of FramesUntil
  static void Tap(const std::string& target) {
    auto positions = Finder::Places(target);
    AwaitTapAllowed();
    if (const auto now = Finder::Places(target); !now.empty()) positions = now;  // else taps where it was
    TapAt(positions.empty() ? Finder::PlaceOf(target) : positions[0]);
  }
  // Taps the one of several equal buttons that is in the same row as `neighbour`: Tap("Claim", "Win 3 battles").
  static void Tap(const std::string& target, const std::string& neighbour) {
    AwaitTapAllowed();
    const float line = Finder::PlaceOf(neighbour).Y;
    float nearest = float(Engine::Device().ScreenHeight) / 20;  // two lines of one row are up to this far apart
    std::optional<Engine::Vector2> found;
    for (const Engine::Vector2 position : Finder::Places(target)) {
      if (std::abs(position.Y - line) > nearest) continue;
      nearest = std::abs(position.Y - line);
      found = position;
    }
    if (!found) throw Engine::MissingError("There is no " + target + " beside " + neighbour + ".");
    TapAt(*found);
  }
  // Waits until the game accepts taps again. The back key and every tap except Touch begin with this.
  static void AwaitTapAllowed() {
    constexpr int32_t maximum = 100;  // frames; a limit, because some screens never come to rest
    for (int32_t frame = 0; frame < maximum && !IsTapAllowed(); ++frame) { Engine::Application::Running().Frame(); }
  }
  static void TapAt(Engine::Vector2 position) {
    AwaitTapAllowed();
    Press(position);
    Engine::Application::Running().Frames(2);
  }
  static void PressBackKey() {
    AwaitTapAllowed();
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
  // Runs frames for this many seconds. Frames during which a response is pending don't count, unless it is withheld on
  // purpose.
  static void Wait(float seconds = 0.5f) {
    auto& game = Engine::Application::Running();
    const auto hasResponse = [] { return Engine::PendingWork::Count() <= LoopbackServer::Withheld::Count; };
    bool isResponding = game.FramesUntil(hasResponse);
    for (auto left = std::lround(seconds / 0.02f); left > 0; --left) {
      game.Frame();
      isResponding = isResponding && game.FramesUntil(hasResponse);  // waits only once for a response that never comes
    }
  }

 private:
  using Finder = Kestrix::Pandrel::TargetFinder;
  static void Press(Engine::Vector2 position) {  // the game reacts in the next frame
    Engine::Input::Press(position);
    Engine::Input::Release();
  }
};
