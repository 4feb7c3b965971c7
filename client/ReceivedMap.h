#pragma once

#include "client/SortedMap.h"

namespace Quib::Client {

// A map that keeps its entries in the order of arrival, which is significant. It is small and uses a linear search.
template <class K, class V>
class ReceivedMap : public MapEntries<K, V> {
  using Base = MapEntries<K, V>;
  using Base::_entries;

 public:
  using typename Base::const_iterator;
  using typename Base::value_type;

  ReceivedMap() = default;
  ReceivedMap(std::initializer_list<value_type> entries) : Base(entries) { SortEntries(); }
  bool operator==(const ReceivedMap& other) const { return _entries == other._entries; }

  template <class Q>
  const_iterator find(const Q& key) const {
    return std::find_if(_entries.begin(), _entries.end(), [&](const value_type& entry) { return entry.first == key; });
  }
  template <class Q>
  bool contains(const Q& key) const {
    return find(key) != _entries.end();
  }
  V& operator[](const K& key) {
    const auto place = size_t(find(key) - _entries.cbegin());
    if (place == _entries.size()) _entries.emplace_back(key, V());
    return _entries[place].second;
  }

  void SortEntries() {
    std::vector<uint32_t> places = this->LastOfEachKey();
    std::sort(places.begin(), places.end());
    this->Keep(places);
  }
};

}  // namespace Quib::Client
