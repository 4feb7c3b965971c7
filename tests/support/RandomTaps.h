#pragma once

#include <random>
#include <string>
#include <vector>

#include "app/samples/game/Hands.h"

namespace Quib {

// Taps something random: usually one of these buttons, otherwise any place, or the back key. Returns what it did.
inline std::string TapAnything(std::mt19937& random, const std::vector<std::string>& buttons) {
  const std::string& button = buttons[random() % buttons.size()];
  if (random() % 20 == 0) {
    Hands::PressBackKey();
    return ", back key";
  }
  if (random() % 10 == 0) {
    const Engine::Vector2 position{float(random() % 1280), float(random() % 720)};
    Hands::TapAt(position);
    return ", " + std::to_string(int(position.X)) + " " + std::to_string(int(position.Y));
  }
  if (!Hands::CanTap(button)) return "";
  Hands::Tap(button);
  return ", " + button;
}

}  // namespace Quib
