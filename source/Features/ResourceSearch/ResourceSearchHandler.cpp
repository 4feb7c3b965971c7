#include "source/Features/ResourceSearch/ResourceSearchHandler.h"

namespace Quib {

ResourceSearchHandler::Callback ResourceSearchHandler::Expect() {
  const size_t index = _foundSources.size();
  _foundSources.emplace_back();
  ++_awaited;
  return [search = shared_from_this(), index](const Sources& sources) {
    search->_foundSources[index] = sources;
    --search->_awaited;
    search->FinishIfComplete();
  };
}

void ResourceSearchHandler::StartSearchHandling() {
  _isStarted = true;
  FinishIfComplete();
}

void ResourceSearchHandler::FinishIfComplete() {
  if (!IsSearchFinished()) return;
  for (const Sources& sources : _foundSources) _sources.insert(_sources.end(), sources.begin(), sources.end());
  std::exchange(_onSearchFinished, {})(shared_from_this());
}

}  // namespace Quib
