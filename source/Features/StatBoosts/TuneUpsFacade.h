#pragma once

#include <string>

#include "engine/core/Error.h"

namespace Quib {

// Raises the rank and the evolution of the player's characters.
class TuneUpsFacade : public Engine::Object {
 public:
  void UpgradeCharacterQuality(const std::string& /*characterId*/, const std::string& /*recipeId*/) {
    Engine::NotBuilt("TuneUpsFacade::UpgradeCharacterQuality");
  }
  void UpgradeCharacterEvolution(const std::string& /*characterId*/, const std::string& /*recipeId*/) {
    Engine::NotBuilt("TuneUpsFacade::UpgradeCharacterEvolution");
  }

 protected:
  TuneUpsFacade() = default;
};

}  // namespace Quib
