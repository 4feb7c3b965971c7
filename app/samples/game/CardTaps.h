#pragma once

#include <optional>

#include "app/samples/game/Hands.h"

namespace Quib {

// Finds buttons on a screen of cards, where several cards have the same ones.
struct CardTaps {
  using Place = std::optional<Engine::Vector2>;  // none: the button isn't visible
  using Finder = Kestrix::Pandrel::TargetFinder;

  static Place Find(const std::string& target) {
    const auto positions = Finder::Places(target);
    return positions.empty() ? std::nullopt : Place(positions[0]);
  }
  // Finds the target in the card with this title. The title stands above the target, to the left.
  static Place FindInCard(const std::string& target, const std::string& title) {
    static constexpr float halfCard = 142;
    const Place head = Find(title);
    const float width = halfCard * float(Engine::Device().ScreenHeight) / 720;
    for (const Engine::Vector2 position : Finder::Places(target)) {
      if (head && position.X >= head->X - width / 2 && position.X <= head->X + width * 1.8f) return position;
    }
    return std::nullopt;
  }
  // Taps a place only if it hasn't moved since the last call, because cards may still be moving to make room for
  // others.
  void TapIfStill(const Place& place) {
    if (place && place == _seen) {
      Engine::Input::Press(*place);
      Engine::Input::Release();
    }
    _seen = place;
  }

 private:
  Place _seen;
};

}  // namespace Quib
