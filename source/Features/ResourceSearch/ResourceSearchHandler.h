#pragma once

#include "source/Features/ResourceSearch/IResourceSearchHandler.h"

namespace Quib {

// A search that ends once all places have called back. The results keep the order in which the places were searched.
class ResourceSearchHandler : public IResourceSearchHandler,
                              public std::enable_shared_from_this<ResourceSearchHandler> {
 public:
  using Sources = std::vector<ItemSource>;
  using Callback = Engine::Callback<void(const Sources&)>;  // each has to be called exactly once, also after a failure

  explicit ResourceSearchHandler(Finished onSearchFinished) : _onSearchFinished(std::move(onSearchFinished)) {}

  Callback Expect();
  void StartSearchHandling();  // called when the search has begun at all places
  bool IsSearchFinished() const override { return _isStarted && _awaited == 0; }
  const Sources& ItemSources() const override { return _sources; }  // empty before the end
  void CancelSearch() override { _onSearchFinished = {}; }

 private:
  void FinishIfComplete();

  Finished _onSearchFinished;
  std::vector<Sources> _foundSources;
  size_t _awaited = 0;
  bool _isStarted = false;
  Sources _sources;
};

}  // namespace Quib
