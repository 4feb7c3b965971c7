#pragma once

#include "client/SortedMap.h"

namespace Quib::Client {

// A map whose order says something: its entries stay as they came. It has few, and is searched from the first one on.
template <class K, class V>
class ReceivedMap {
 public:
  using key_type = K;
  using mapped_type = V;
  using value_type = std::pair<K, V>;  // change values, never keys
  using iterator = typename std::vector<value_type>::iterator;
  using const_iterator = typename std::vector<value_type>::const_iterator;

  ReceivedMap() = default;
  ReceivedMap(std::initializer_list<value_type> entries) : _entries(entries) { Settle(); }

  iterator begin() { return _entries.begin(); }
  iterator end() { return _entries.end(); }
  const_iterator begin() const { return _entries.begin(); }
  const_iterator end() const { return _entries.end(); }
  size_t size() const { return _entries.size(); }
  bool empty() const { return _entries.empty(); }
  void clear() { _entries.clear(); }
  bool operator==(const ReceivedMap& other) const { return _entries == other._entries; }

  template <class Q>
  const_iterator find(const Q& key) const {
    return std::find_if(begin(), end(), [&](const value_type& entry) { return entry.first == key; });
  }
  template <class Q>
  bool contains(const Q& key) const {
    return find(key) != end();
  }
  V& operator[](const K& key) {
    const auto place = size_t(std::as_const(*this).find(key) - _entries.cbegin());
    if (place == _entries.size()) _entries.emplace_back(key, V());
    return _entries[place].second;
  }

  std::vector<value_type>& Entries() { return _entries; }  // as in SortedMap
  const std::vector<value_type>& Entries() const { return _entries; }
  void Settle() {  // of equal keys the last stays
    std::vector<uint32_t> places =
        LastOfEachKey(_entries.data(), _entries.size(), [](const void* all, uint32_t a, uint32_t b) {
          return static_cast<const value_type*>(all)[a].first < static_cast<const value_type*>(all)[b].first;
        });
    std::sort(places.begin(), places.end());
    std::vector<value_type> left(places.size());
    for (size_t i = 0; i < places.size(); ++i) left[i] = std::move(_entries[places[i]]);
    _entries = std::move(left);
  }

 private:
  std::vector<value_type> _entries;
};

}  // namespace Quib::Client
