#pragma once

#include <algorithm>
#include <memory>
#include <vector>

namespace Quib {

// Makes a list like a newer one, but keeps its objects: an element of both takes over the newer values and stays in its
// place. New elements follow at the end.
template <class T, class IsSame>
void RefreshList(std::vector<std::shared_ptr<T>>& held, std::vector<std::shared_ptr<T>> newer, IsSame isSame) {
  std::erase_if(held, [&](const std::shared_ptr<T>& one) {
    auto match = std::ranges::find_if(newer, [&](const std::shared_ptr<T>& other) { return isSame(*one, *other); });
    if (match == newer.end()) return true;
    one->Copy(**match);
    newer.erase(match);
    return false;
  });
  held.insert(held.end(), newer.begin(), newer.end());
}

}  // namespace Quib
