#pragma once

#include <string>
#include <vector>

#include "engine/assets/Scenes.h"
#include "engine/core/Error.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"

// What a player sees of the screen: the texts that lie uncovered, and where he taps them.
struct VisibleTexts {
  static std::vector<Engine::Label*> All() {
    return Uncovered([](const std::string& text) { return !text.empty(); });
  }
  static std::vector<Engine::Label*> With(const std::string& text) {
    return Uncovered([&](const std::string& shown) { return shown == text; });
  }

  static Engine::Vector2 MiddleOf(const Engine::Label& label) { return Engine::EventSystem::MiddleOf(label.GetRect()); }
  static Engine::Vector2 MiddleOf(const std::string& text) {
    const auto labels = With(text);
    if (labels.empty()) throw Engine::MissingError("Nobody can read " + text + " here.");
    return MiddleOf(*labels[0]);
  }
  static void TapAt(Engine::Vector2 place) {  // known in the next frame
    Engine::Input::Press(place);
    Engine::Input::Release();
  }

 private:
  template <class F>
  static std::vector<Engine::Label*> Uncovered(F isWanted) {  // the texts first: what covers a label is costly to know
    auto labels = Engine::Scenes::FindAll<Engine::Label>();
    std::erase_if(labels, [&](const Engine::Label* label) {
      if (!isWanted(label->Text)) return true;
      const auto hits = Engine::EventSystem::HitsAt(MiddleOf(*label));
      return hits.empty() || hits[0] != &label->Owner();
    });
    return labels;
  }
};
