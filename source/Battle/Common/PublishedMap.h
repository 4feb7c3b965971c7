#pragma once

#include <array>
#include <atomic>
#include <cstdint>
#include <deque>
#include <mutex>
#include <string>
#include <string_view>

#include "engine/core/Any.h"

namespace Quib::Battle {

// A map from texts to values, for battles on many threads. Reading takes no lock and writes nothing, so readers never
// wait. References to a value stay valid until the map is destroyed, even if the value was removed.
template <class Value, class SameKey = Engine::EqualIgnoringCase>
class PublishedMap {
 public:
  const Value* Find(std::string_view key) const {  // null if there is none
    const Entry* entry = _newest[PlaceOf(key)].load(std::memory_order_acquire);
    while (entry && !SameKey()(entry->Key, key)) entry = entry->Next;
    return entry ? &entry->Held : nullptr;
  }
  const Value& Add(std::string_view key, Value value) {  // an existing value stays
    std::lock_guard lock(_lock);
    if (const Value* known = Find(key)) return *known;
    std::atomic<const Entry*>& newest = _newest[PlaceOf(key)];
    const Entry& entry = _entries.emplace_back(std::string(key), std::move(value), newest.load());
    newest.store(&entry, std::memory_order_release);
    return entry.Held;
  }
  void Forget() {
    std::lock_guard lock(_lock);
    for (auto& newest : _newest) newest.store(nullptr);
  }

 private:
  struct Entry {
    std::string Key;
    Value Held;
    const Entry* Next;  // an older one in the same bucket
  };

  static constexpr size_t _placeCount = 1024;
  static size_t PlaceOf(std::string_view key) {  // the bucket; the same for both cases of a letter
    uint32_t hash = 0;
    for (char letter : key) {
      if (uint8_t(letter) < 0x80) hash = hash * 31 + uint32_t(letter | 0x20);
    }
    return hash % _placeCount;
  }

  std::mutex _lock;
  std::deque<Entry> _entries;
  std::array<std::atomic<const Entry*>, _placeCount> _newest{};
};

}  // namespace Quib::Battle
