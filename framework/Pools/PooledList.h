/*
 * Lends out temporary vectors; ListPool gives them a lock of their own.
 */
#pragma once

#include <vector>

#include "framework/Pools/CollectionPool.h"

namespace Morvent {

struct ListPool : CollectionPool<ListPool> {};

template <class T>
using PooledList = PooledCollection<std::vector<T>, ListPool>;

}  // namespace Morvent
