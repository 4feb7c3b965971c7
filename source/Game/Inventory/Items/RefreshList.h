#pragma once

#include <algorithm>
#include <memory>
#include <vector>

namespace Quib {

// Updates a list from a newer one, but keeps its objects: an element that is in both takes over the newer values and
// keeps its place. New elements are appended.
template <class T, class IsSame>
void RefreshList(std::vector<std::shared_ptr<T>>& held, std::vector<std::shared_ptr<T>> newer, IsSame isSame) {
  std::erase_if(held, [&](const std::shared_ptr<T>& element) {
    auto match = std::ranges::find_if(newer, [&](const std::shared_ptr<T>& other) { return isSame(*element, *other); });
    if (match == newer.end()) return true;
    element->Copy(**match);
    newer.erase(match);
    return false;
  });
  held.insert(held.end(), newer.begin(), newer.end());
}

}  // namespace Quib
