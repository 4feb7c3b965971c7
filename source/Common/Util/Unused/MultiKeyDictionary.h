#pragma once

#include <unordered_map>

namespace Quib {

// A value for each pair of keys: dictionary[key1][key2].
template <class T1, class T2, class T3>
struct MultiKeyDictionary : std::unordered_map<T1, std::unordered_map<T2, T3>> {
  bool ContainsKey(const T1& key1, const T2& key2) const {
    auto inner = this->find(key1);
    return inner != this->end() && inner->second.contains(key2);
  }
};

}  // namespace Quib
