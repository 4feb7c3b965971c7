#pragma once

#include <optional>

#include "app/samples/game/Hands.h"

namespace Quib {

// Where he can tap something on a screen of cards, of which several have the same buttons.
struct CardTaps {
  using Place = std::optional<Engine::Vector2>;  // none: it isn't there
  using Finder = Kestrix::Pandrel::TargetFinder;

  static Place Find(const std::string& target) {
    const auto places = Finder::Places(target);
    return places.empty() ? std::nullopt : Place(places[0]);
  }
  // In the card that has this title, left above it.
  static Place FindInCard(const std::string& target, const std::string& title) {
    static constexpr float _halfCard = 142;
    const Place head = Find(title);
    const float width = _halfCard * float(Engine::Device().ScreenHeight) / 720;
    for (const Engine::Vector2 place : Finder::Places(target)) {
      if (head && place.X >= head->X - width / 2 && place.X <= head->X + width * 1.8f) return place;
    }
    return std::nullopt;
  }
  // Cards that still move make room for others: what has stood still since the last look is tapped.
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
