#pragma once

#include <string>
#include <vector>

#include "source/Features/ResourceSearch/IResourceSearchHandler.h"

namespace Quib {

// Every place that gives an item, each as the record that its card shows: offers of stores, crates and contests, stages,
// towers, achievements. An atom is also got for the pieces of its region's strongest characters.
struct ItemPlaces {
  using Places = std::vector<Engine::Any>;
  using Search = std::shared_ptr<IResourceSearchHandler>;

  // Adds what is known at once. Who has to be asked tells later. Null: nobody has.
  static Search Find(const std::string& itemId, Places& places, IResourceSearchHandler::Finished found);
  static void Add(const std::vector<ItemSource>& sources, Places& places);
};

}  // namespace Quib
