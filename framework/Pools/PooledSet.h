/*
 * Lends out temporary hash sets, whose pool shares no lock with the vectors.
 */
#pragma once

#include <unordered_set>

#include "framework/Pools/CollectionPool.h"

namespace Morvent {

struct SetPool : CollectionPool<SetPool> {};

template <class T>
using PooledSet = PooledCollection<std::unordered_set<T>, SetPool>;

}  // namespace Morvent
