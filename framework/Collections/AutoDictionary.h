#pragma once

#include <concepts>
#include <string>
#include <unordered_map>

#include "engine/core/Any.h"
#include "engine/core/Error.h"

namespace Morvent {

// Hashes any type that std::hash supports, and records by their fields.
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

// A dictionary that adds a default value for an unknown key.
template <class TKey, class TValue>
class AutoDictionary : public std::unordered_map<TKey, TValue, KeyHash<TKey>> {
 public:
  TValue& Get(const TKey& key) {
    if constexpr (std::convertible_to<std::nullptr_t, TKey> && !std::same_as<TKey, std::string>) {
      if (key == TKey()) throw Engine::MissingArgumentError("A dictionary can't store a missing key.", "key");
    }
    return (*this)[key];
  }
};

}  // namespace Morvent
