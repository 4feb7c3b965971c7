#pragma once

#include "engine/core/Error.h"

namespace Quib {

// The player's alliance.
class AllianceFacade : public Engine::Object {
 public:
  void RequestRefreshedAlliance() { Engine::NotBuilt("AllianceFacade::RequestRefreshedAlliance"); }

 protected:
  AllianceFacade() = default;
};

}  // namespace Quib
