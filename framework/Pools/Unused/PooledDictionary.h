/*
 * Lends out temporary hash maps under a lock of their own; Free returns the storage before the
 * scope ends.
 */
#pragma once

#include <unordered_map>

#include "framework/Pools/CollectionPool.h"

namespace Morvent {

struct DictionaryPool : CollectionPool<DictionaryPool> {};

template <class TKey, class TValue>
class PooledDictionary : public PooledCollection<std::unordered_map<TKey, TValue>, DictionaryPool> {
 public:
  [[nodiscard]] static PooledDictionary Get() { return {}; }
  void Free() { this->Dispose(); }
};

}  // namespace Morvent
