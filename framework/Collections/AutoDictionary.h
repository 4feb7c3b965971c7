#pragma once

#include <concepts>
#include <string>
#include <unordered_map>

#include "engine/core/Any.h"
#include "engine/core/Error.h"

namespace Morvent {

// Hashes what std::hash knows, and any record by its fields.
template <class TKey>
struct KeyHash {
  size_t operator()(const TKey& key) const {
    if constexpr (requires { std::hash<TKey>()(key); }) {
      return std::hash<TKey>()(key);
    } else {
      return Engine::KindOf<TKey>().Hash(&key);
    }
  }
};

// A dictionary that always has an answer: an unknown key gets a new value of its own.
template <class TKey, class TValue>
class AutoDictionary : public std::unordered_map<TKey, TValue, KeyHash<TKey>> {
 public:
  TValue& Get(const TKey& key) {
    if constexpr (std::convertible_to<std::nullptr_t, TKey> && !std::same_as<TKey, std::string>) {
      if (key == TKey()) throw Engine::MissingArgumentError("A dictionary has no place for a missing key.", "key");
    }
    return (*this)[key];
  }
};

}  // namespace Morvent
