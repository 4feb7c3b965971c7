#pragma once

#include <memory>

#include "engine/core/Error.h"

namespace Quib {

class PlayerItemCrate;

// The crates of the player.
class CrateFacade : public Engine::Object {
 public:
  void RegisterNewCrate(const std::shared_ptr<PlayerItemCrate>& /*crate*/) {  // it needs a place
    Engine::NotBuilt("CrateFacade::RegisterNewCrate");
  }

 protected:
  CrateFacade() = default;
};

}  // namespace Quib
