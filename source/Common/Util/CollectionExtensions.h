#pragma once

#include <algorithm>
#include <cstdint>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/core/Error.h"
#include "engine/core/Random.h"

namespace Quib {

// Small functions for lists and maps that the standard library lacks. Where a collection may be missing, they also take
// a pointer to one.
struct CollectionExtensions {
  template <class C>
  static bool IsNullOrEmpty(const C& source) {
    const auto* collection = Inside(source);
    return !collection || collection->empty();
  }

  // ---- Lists

  template <class List>
  static bool ContainsIndex(const List& source, int64_t index) {
    return index >= 0 && index < std::ssize(source);
  }
  template <class List, class T>
  static bool TryGetValueFromList(const List& source, int64_t index, T& item) {  // false and T() for an invalid index
    bool isThere = ContainsIndex(source, index);
    item = isThere ? T(source[size_t(index)]) : T();
    return isThere;
  }
  template <class List>
  static auto& Last(List& source) {
    if (source.empty()) throw Engine::OutOfRangeError("An empty list has no last element.", "source");
    return source.back();
  }
  template <class List, class T>
  static bool Contains(const List& items, const T& value) {
    return GetIndexOf(items, value) >= 0;
  }
  template <class List, class T>
  static int32_t GetIndexOf(const List& items, const T& value) {  // -1 if there is none; never finds an empty reference
    if constexpr (requires { *value, bool(value); }) {
      if (!value) return -1;
    }
    auto found = std::ranges::find(items, value);
    return found == std::ranges::end(items) ? -1 : int32_t(found - std::ranges::begin(items));
  }

  template <class T>
  static void AddIfNew(std::vector<T>& source, const std::type_identity_t<T>& item) {
    if (std::ranges::find(source, item) == source.end()) source.push_back(item);
  }
  template <class T, class Items>
  static void AddRangeIfNew(std::vector<T>& source, const Items& items) {
    for (size_t i = 0; i < items.size(); ++i) AddIfNew(source, items[i]);
  }
  template <class T>
  static void InsertOrMoveToFront(std::vector<T>& list, std::type_identity_t<T> element) {
    auto known = std::ranges::find(list, element);
    if (known != list.end()) list.erase(known);
    list.insert(list.begin(), std::move(element));
  }
  template <class List>
  static void Shuffle(List& items) {  // with the engine's random numbers, which a test can set
    for (size_t count = items.size(); count > 1; --count) {
      std::swap(items[size_t(Engine::Random::Range(0, int32_t(count)))], items[count - 1]);
    }
  }

  // ---- Making a list from another one

  template <class List, class Function>
    requires std::invocable<Function&, const typename List::value_type&>
  static auto Map(const List& items, Function mapFunc) {
    std::vector<std::decay_t<decltype(mapFunc(*items.begin()))>> mapped;
    mapped.reserve(items.size());
    for (const auto& item : items) mapped.push_back(mapFunc(item));
    return mapped;
  }
  template <class List, class Function>
  static auto TryMap(const List& items, Function mapFunc) {  // mapFunc returns {whether to keep it, the result}
    std::vector<typename decltype(mapFunc(*items.begin()))::second_type> mapped;
    for (const auto& item : items) {
      auto [shouldKeep, result] = mapFunc(item);
      if (shouldKeep) mapped.push_back(std::move(result));
    }
    return mapped;
  }

  // ---- Maps

  template <class M, class Values>
  static void MergeWith(M& currentValues, const Values& newValues) {  // the new values win
    if (const auto* present = Inside(newValues)) {
      for (const auto& [key, value] : *present) currentValues[key] = value;
    }
  }
  template <class M, class ConvertKey, class ConvertValue>
  static auto Map(const M& dict, ConvertKey convertKey, ConvertValue convertValue) {  // the last of equal keys wins
    std::unordered_map<std::decay_t<decltype(convertKey(dict.begin()->first))>,
                       std::decay_t<decltype(convertValue(dict.begin()->second))>>
        mapped;
    for (const auto& [key, value] : dict) {
      auto newKey = convertKey(key);
      mapped.insert_or_assign(std::move(newKey), convertValue(value));
    }
    return mapped;
  }
  template <class M>
  static void CheckRefreshDictionary(M& dictionary, const typename M::key_type& key) {  // empties or adds the map
    dictionary[key].clear();
  }

 private:
  template <class C>
  static const auto* Inside(const C& source) {
    if constexpr (requires { *source; }) {
      return source ? &*source : nullptr;
    } else {
      return &source;
    }
  }
};

}  // namespace Quib
