#pragma once

#include <algorithm>
#include <vector>

#include "framework/Collections/AutoDictionary.h"

namespace Morvent {

// Values grouped under keys, each group in order of addition. A group that was asked for once stays, even when empty.
template <class TKey, class TValue>
class ListDictionary : public AutoDictionary<TKey, std::vector<TValue>> {
 public:
  void AddToList(const TKey& key, TValue value) { this->Get(key).push_back(std::move(value)); }
  void RemoveFromList(const TKey& key, const TValue& value) {  // the first equal one
    auto& list = this->Get(key);
    if (auto found = std::find(list.begin(), list.end(), value); found != list.end()) list.erase(found);
  }
};

}  // namespace Morvent
