#pragma once

#include <filesystem>
#include <set>
#include <string>

#include "engine/core/Json.h"
#include "engine/files/Files.h"

namespace Quib {

inline void AddShownStates(const Engine::Any& tree, std::set<std::string>& states) {
  if (tree.Is<Engine::ValueMap>()) {
    for (const auto& [name, value] : tree.Get<Engine::ValueMap>()) {
      if (name != "_showOnStateList") {
        AddShownStates(value, states);
      } else {
        for (const Engine::Any& state : value.Get<Engine::ValueList>()) states.insert(state.ToText());
      }
    }
  } else if (tree.Is<Engine::ValueList>()) {
    for (const Engine::Any& element : tree.Get<Engine::ValueList>()) AddShownStates(element, states);
  }
}

// Returns the UI states for which a scene or template in the folder has a view.
inline std::set<std::string> ShownStatesIn(const std::string& folder) {
  std::set<std::string> states;
  for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
    if (file.path().extension() != ".scene" && file.path().extension() != ".template") continue;
    AddShownStates(Engine::Json::Parse(Engine::Files::ReadText(file.path())), states);
  }
  return states;
}

}  // namespace Quib
