#pragma once

#include <string>

#include "engine/core/Error.h"

namespace Quib {

// The screen that reveals a new character.
class PrizeCharUnlockOrchestrator : public Engine::Object {
 public:
  // okButtonRedirect: the UI state that follows.
  void Initialize(const std::string& /*characterId*/, const std::string& /*okButtonRedirect*/) {
    Engine::NotBuilt("PrizeCharUnlockOrchestrator::Initialize");
  }

 protected:
  PrizeCharUnlockOrchestrator() = default;
};

}  // namespace Quib
