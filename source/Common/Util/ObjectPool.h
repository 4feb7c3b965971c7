#pragma once

#include <algorithm>
#include <cstdint>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Error.h"
#include "engine/core/Log.h"

namespace Quib {

// Unused instances, for code that needs a varying number of them. The last one that was returned is used first. T is a
// handle for the instance: a Ref, a pointer, a shared_ptr.
template <class T>
class ObjectPool {
 public:
  using Generator = Engine::Callback<T()>;
  using Action = Engine::Callback<void(const T&)>;

  ObjectPool(Generator objectGenerator, Action onFetch, Action onRecycle, int32_t initialInstanceCount)
      : _objectGenerator(std::move(objectGenerator)), _onFetch(std::move(onFetch)), _onRecycle(std::move(onRecycle)) {
    if (initialInstanceCount < 0) {
      throw Engine::OutOfRangeError("A pool can't start with a negative number of instances.", "initialInstanceCount");
    }
    _pool.reserve(size_t(initialInstanceCount));
    while (initialInstanceCount-- > 0) _pool.push_back(_objectGenerator());
  }

  T FetchInstance(const Generator& generatorOverride = {}) {  // the override is used if the pool is empty
    T instance;
    if (_pool.empty()) {
      instance = generatorOverride ? generatorOverride() : _objectGenerator();
    } else {
      instance = std::move(_pool.back());
      _pool.pop_back();
    }
    _onFetch(instance);
    return instance;
  }
  void RecycleInstance(const T& t) {
    if (std::ranges::find(_pool, t) != _pool.end()) {  // otherwise it would be given out twice
      Engine::Log::Warning("An instance was returned to its pool twice.");
      return;
    }
    T instance = t;  // copied, as the action may move `t`
    _onRecycle(instance);
    _pool.push_back(std::move(instance));
  }

 private:
  std::vector<T> _pool;
  Generator _objectGenerator;
  Action _onFetch, _onRecycle;
};

}  // namespace Quib
