#pragma once

#include <algorithm>
#include <vector>

#include "framework/Collections/AutoDictionary.h"

namespace Morvent {

// Groups values by key, each group in the order of addition. A group that has been accessed stays, even if it is empty.
template <class TKey, class TValue>
class ListDictionary : public AutoDictionary<TKey, std::vector<TValue>> {
 public:
  void AddToList(const TKey& key, TValue value) { this->Get(key).push_back(std::move(value)); }
  void RemoveFromList(const TKey& key, const TValue& value) {  // the first equal value
    auto& list = this->Get(key);
    if (auto found = std::find(list.begin(), list.end(), value); found != list.end()) list.erase(found);
  }
};

}  // namespace Morvent
