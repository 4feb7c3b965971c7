#pragma once

#include "source/Features/ResourceSearch/ResourceSearchLocation.h"

namespace Quib {

// Searches all kinds of places for an item.
class ResourceSearchLocal {
 public:
  using Sources = ResourceSearchLocation::Sources;
  using Item = ResourceSearchLocation::Item;

  void FindLocalResource(const Item& item, Sources& sources);  // adds what is known at once
  std::shared_ptr<IResourceSearchHandler> FindRemoteResource(const Item& item,
                                                             IResourceSearchHandler::Finished onSearchFinished);

 private:
  const std::vector<Engine::Owned<ResourceSearchLocation>>& SearchLocations();

  std::vector<Engine::Owned<ResourceSearchLocation>> _searchLocations;  // made with the first search
};

}  // namespace Quib
