#pragma once

#include <string>
#include <vector>

#include "engine/core/Math.h"

namespace Engine {
struct Label;
}

namespace Kestrix::Pandrel {

// Finds what a player sees: only what lies uncovered, at the place where its camera shows it.
struct TargetFinder {
  static std::vector<Engine::Label*> Labels();                         // all that he can read
  static std::vector<Engine::Label*> Labels(const std::string& text);  // those that read so, without tags
  // Where he taps what reads so. Where nothing does: the objects of that name, since some buttons have only a picture.
  static std::vector<Engine::Vector2> Places(const std::string& target);
  static Engine::Vector2 PlaceOf(const std::string& target);  // of the first; MissingError: he sees none
};

}  // namespace Kestrix::Pandrel
