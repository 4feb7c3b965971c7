#pragma once

#include <string>
#include <vector>

#include "source/Features/ResourceSearch/IResourceSearchHandler.h"

namespace Quib {

// The places where the player can get an item, each as the record that its card shows. For an atom, also the places
// with pieces of some characters of its region, which can be turned into atoms.
struct ItemPlaces {
  using Places = std::vector<Engine::Any>;
  using Search = std::shared_ptr<IResourceSearchHandler>;

  // Adds the places that are known at once; `found` gets the others. Returns null if `found` is empty.
  static Search Find(const std::string& itemId, Places& places, IResourceSearchHandler::Finished found);
  static void Add(const std::vector<ItemSource>& sources, Places& places);
};

}  // namespace Quib
