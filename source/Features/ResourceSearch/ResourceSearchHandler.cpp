#include "source/Features/ResourceSearch/ResourceSearchHandler.h"

namespace Quib {

ResourceSearchHandler::Answer ResourceSearchHandler::Expect() {
  const size_t place = _answers.size();
  _answers.emplace_back();
  ++_awaited;
  return [search = shared_from_this(), place](const Sources& sources) {
    search->_answers[place] = sources;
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
  for (const Sources& answer : _answers) _sources.insert(_sources.end(), answer.begin(), answer.end());
  std::exchange(_onSearchFinished, {})(shared_from_this());
}

}  // namespace Quib
