#include "source/Features/AllianceWars/WarLog/AllianceWarsWarLogScrollabeBinding.h"

#include <algorithm>

#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/AllianceWars/WarLog/AllianceWarsWarLogViewModel.h"

namespace Quib {

DESCRIBE(AllianceWarsWarLogScrollabeBinding, PooledScrollableBindingBase, WarLogViewModel);

void AllianceWarsPooledScrollableStrategy::InitializeList(Engine::ValueList items) {
  if (_topItemIndex > 0 && !_allItems.empty()) {
    const auto first = std::ranges::find(items, _allItems.front());
    const auto newCount = first == items.end() ? 0 : int32_t(first - items.begin());
    _topItemIndex += newCount;
    _botItemIndex += newCount;
  }
  FixedScrollScrollableVerticalStrategy::InitializeList(std::move(items));
  _isScrolling = true;
}

bool AllianceWarsPooledScrollableStrategy::ShouldCycleItemsDown(Engine::Vector2 position) {
  const bool isAtEnd = _botItemIndex >= int32_t(_allItems.size()) - 1;
  if (std::exchange(_isScrolling, !isAtEnd) && isAtEnd) OnScrollEndReached.Raise();
  return FixedScrollScrollableVerticalStrategy::ShouldCycleItemsDown(position);
}

Engine::Owned<BasePooledScrollableBindingStrategy> AllianceWarsWarLogScrollabeBinding::InstantiateStrategy() {
  auto strategy = Engine::MakeOwned<AllianceWarsPooledScrollableStrategy>();
  strategy->OnScrollEndReached.Add(Engine::Bind<&AllianceWarsWarLogScrollabeBinding::ScrollEndReached>(this));
  return strategy;
}

void AllianceWarsWarLogScrollabeBinding::ScrollEndReached() {
  if (WarLogViewModel) return WarLogViewModel->LoadNextPage();
  QuibDebug::LogWarning(
      "[AllianceWarsWarLogScrollabeBinding::OnScrollEndReached] End of page reached, no War log view model was set to "
      "load next page");
}

}  // namespace Quib
