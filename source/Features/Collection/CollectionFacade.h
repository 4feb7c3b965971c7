#pragma once

#include <string>

#include "engine/core/Error.h"

namespace Quib {

// The player's characters, as the collection's screens show them.
class CollectionFacade : public Engine::Object {
 public:
  void SelectCharacterByName(const std::string& /*charName*/, bool /*isContext*/) {
    Engine::NotBuilt("CollectionFacade::SelectCharacterByName");
  }

 protected:
  CollectionFacade() = default;
};

}  // namespace Quib
