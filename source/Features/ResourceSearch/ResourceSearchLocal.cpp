#include "source/Features/ResourceSearch/ResourceSearchLocal.h"

#include "framework/Frames/EventProxy.h"

namespace Quib {

const std::vector<Engine::Owned<ResourceSearchLocation>>& ResourceSearchLocal::SearchLocations() {
  if (_searchLocations.empty()) _searchLocations = ResourceSearchLocation::MakeAll();
  return _searchLocations;
}

void ResourceSearchLocal::FindLocalResource(const Item& item, Sources& sources) {
  if (!item) return;
  for (const auto& location : SearchLocations()) location->GetLocalSources(item, sources);
}

// The search can't end before StartSearchHandling, so the caller gets the handler first, even if all places call back
// at once.
std::shared_ptr<IResourceSearchHandler> ResourceSearchLocal::FindRemoteResource(
    const Item& item, IResourceSearchHandler::Finished onSearchFinished) {
  const auto search = std::make_shared<ResourceSearchHandler>(std::move(onSearchFinished));
  if (item) {
    for (const auto& location : SearchLocations()) location->GetRemoteSources(item, search->Expect());
  }
  Morvent::EventProxy::InvokeNextFrame([search] { search->StartSearchHandling(); });
  return search;
}

}  // namespace Quib
