#include "source/Common/ViewModels/PropertyBinding.h"

#include <algorithm>

namespace Quib {

void PropertyListeners::Add(PropertyListener listener) {
  auto list = std::make_shared<List>();
  list->reserve(Count() + 1);
  if (_listeners) {
    std::ranges::copy_if(*_listeners, std::back_inserter(*list), [](const auto& known) { return !known.IsDead(); });
  }
  list->push_back(std::move(listener));
  _listeners = std::move(list);
}

void PropertyListeners::Remove(const PropertyListener& listener) {
  if (!_listeners) return;
  auto newest = std::find(_listeners->rbegin(), _listeners->rend(), listener);
  if (newest == _listeners->rend()) return;
  auto list = std::make_shared<List>(*_listeners);
  list->erase(list->begin() + (_listeners->rend() - newest - 1));
  _listeners = std::move(list);
}

void PropertyListeners::Raise(const Engine::Any& value) const {
  std::shared_ptr<const List> now = _listeners;
  if (!now) return;
  for (const PropertyListener& listener : *now) listener(value);
}

}  // namespace Quib
