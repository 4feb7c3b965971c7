#pragma once

#include <string>
#include <vector>

#include "source/Features/ResourceSearch/IResourceSearchHandler.h"

namespace Quib {

// All places where the player can get an item, each as the record that its card shows: offers of stores, crates and
// contests, stages, towers, achievements. For an atom, also the places with pieces of its region's strongest
// characters, which can be turned into atoms.
struct ItemPlaces {
  using Places = std::vector<Engine::Any>;
  using Search = std::shared_ptr<IResourceSearchHandler>;

  // Adds the places that are known at once; `found` gets the others. Null: there are no others to wait for.
  static Search Find(const std::string& itemId, Places& places, IResourceSearchHandler::Finished found);
  static void Add(const std::vector<ItemSource>& sources, Places& places);
};

}  // namespace Quib
