#pragma once

#include <algorithm>
#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <stdexcept>
#include <utility>
#include <vector>

namespace Quib::Client {

// Returns the indices of the entries in ascending order of their keys; of equal keys, only the last.
std::vector<uint32_t> LastOfEachKey(const void* entries, size_t count,
                                    bool (*isBefore)(const void* entries, uint32_t a, uint32_t b));

// The common part of the map types in records, which store their entries in contiguous memory.
template <class K, class V>
class MapEntries {
 public:
  using key_type = K;
  using mapped_type = V;
  using value_type = std::pair<K, V>;  // the value may be changed, never the key
  using iterator = typename std::vector<value_type>::iterator;
  using const_iterator = typename std::vector<value_type>::const_iterator;

  iterator begin() { return _entries.begin(); }
  iterator end() { return _entries.end(); }
  const_iterator begin() const { return _entries.begin(); }
  const_iterator end() const { return _entries.end(); }
  size_t size() const { return _entries.size(); }
  bool empty() const { return _entries.empty(); }
  void clear() { _entries.clear(); }

  // Code that fills the entries directly must call SortEntries afterwards, which brings them into the map's order; of
  // equal keys, the last one is kept.
  std::vector<value_type>& Entries() { return _entries; }
  const std::vector<value_type>& Entries() const { return _entries; }

 protected:
  MapEntries() = default;
  explicit MapEntries(std::vector<value_type> entries) : _entries(std::move(entries)) {}

  std::vector<uint32_t> LastOfEachKey() const {
    return Client::LastOfEachKey(_entries.data(), _entries.size(), [](const void* all, uint32_t a, uint32_t b) {
      return static_cast<const value_type*>(all)[a].first < static_cast<const value_type*>(all)[b].first;
    });
  }
  void Keep(const std::vector<uint32_t>& places) {
    std::vector<value_type> kept(places.size());
    for (size_t i = 0; i < places.size(); ++i) kept[i] = std::move(_entries[places[i]]);
    _entries = std::move(kept);
  }

  std::vector<value_type> _entries;
};

// A map sorted by key, since the maps in records are small and mostly read. Insertion in the middle moves the entries
// after it. Keys without an order (records) stay in the order of arrival, including duplicates: such a map is a list of
// pairs, for iterating and appending.
template <class K, class V>
class SortedMap : public MapEntries<K, V> {
  using Base = MapEntries<K, V>;
  using Base::_entries;

 public:
  using Base::begin;
  using Base::end;
  using typename Base::const_iterator;
  using typename Base::iterator;
  using typename Base::value_type;

  SortedMap() = default;
  SortedMap(std::initializer_list<value_type> entries) : Base(entries) { SortEntries(); }
  template <class Map>  // any other map
    requires std::same_as<typename Map::key_type, K> && std::same_as<typename Map::mapped_type, V>
  SortedMap(const Map& map) : Base({map.begin(), map.end()}) {
    SortEntries();
  }
  bool operator==(const SortedMap& other) const { return _entries == other._entries; }

  template <class Q>
  const_iterator find(const Q& key) const {
    const_iterator at = Place(key);
    return at != end() && !(key < at->first) ? at : end();
  }
  template <class Q>
  iterator find(const Q& key) {
    return begin() + (std::as_const(*this).find(key) - _entries.cbegin());
  }
  template <class Q>
  bool contains(const Q& key) const {
    return find(key) != end();
  }
  template <class Q>
  size_t count(const Q& key) const {
    return contains(key);
  }
  template <class Q>
  const V& at(const Q& key) const {
    const_iterator found = find(key);
    if (found == end()) throw std::out_of_range("no such key");
    return found->second;
  }
  V& operator[](const K& key) {
    const_iterator at = Place(key);
    if (at == end() || key < at->first) at = _entries.emplace(at, key, V());
    return _entries[size_t(at - _entries.cbegin())].second;
  }
  template <class Q>
  size_t erase(const Q& key) {
    const_iterator found = find(key);
    if (found == end()) return 0;
    _entries.erase(found);
    return 1;
  }
  void Append(K key, V value) { _entries.emplace_back(std::move(key), std::move(value)); }  // for keys without an order

  void SortEntries() {
    if constexpr (requires(const K& key) { key < key; }) {
      auto isOutOfOrder = [](const value_type& a, const value_type& b) { return !(a.first < b.first); };
      if (std::adjacent_find(begin(), end(), isOutOfOrder) == end()) return;
      this->Keep(this->LastOfEachKey());
    }
  }

 private:
  template <class Q>
  const_iterator Place(const Q& key) const {
    return std::lower_bound(begin(), end(), key, [](const value_type& entry, const Q& k) { return entry.first < k; });
  }
};

// The same for a set.
template <class T>
class SortedSet {
 public:
  using key_type = T;
  using value_type = T;
  using const_iterator = typename std::vector<T>::const_iterator;
  using iterator = const_iterator;

  SortedSet() = default;
  SortedSet(std::initializer_list<T> elements) : _elements(elements) { SortEntries(); }
  template <class Range>  // any other set or list
    requires std::same_as<typename Range::value_type, T>
  SortedSet(const Range& range) : _elements(range.begin(), range.end()) {
    SortEntries();
  }

  const_iterator begin() const { return _elements.begin(); }
  const_iterator end() const { return _elements.end(); }
  size_t size() const { return _elements.size(); }
  bool empty() const { return _elements.empty(); }
  void clear() { _elements.clear(); }
  bool operator==(const SortedSet& other) const { return _elements == other._elements; }

  template <class Q>
  const_iterator find(const Q& element) const {
    const_iterator at = std::lower_bound(begin(), end(), element);
    return at != end() && !(element < *at) ? at : end();
  }
  template <class Q>
  bool contains(const Q& element) const {
    return find(element) != end();
  }
  template <class Q>
  size_t count(const Q& element) const {
    return contains(element);
  }
  bool insert(T element) {  // false if the element exists
    const_iterator at = std::lower_bound(begin(), end(), element);
    if (at != end() && !(element < *at)) return false;
    _elements.insert(at, std::move(element));
    return true;
  }
  template <class Q>
  size_t erase(const Q& element) {
    const_iterator found = find(element);
    if (found == end()) return 0;
    _elements.erase(found);
    return 1;
  }

  std::vector<T>& Entries() { return _elements; }  // as in SortedMap
  const std::vector<T>& Entries() const { return _elements; }
  void SortEntries() {
    std::sort(_elements.begin(), _elements.end());
    _elements.erase(std::unique(_elements.begin(), _elements.end()), _elements.end());
  }

 private:
  std::vector<T> _elements;
};

}  // namespace Quib::Client
