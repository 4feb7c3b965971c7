#pragma once

#include <mutex>
#include <utility>

#include "engine/core/Object.h"

namespace Kestrix {

// A value that any thread may read and write.
template <class T>
class Shared {
 public:
  Shared(T value = T()) : _value(std::move(value)) {}
  T Get() const {
    std::lock_guard lock(_lock);
    return _value;
  }
  void Set(T value) {
    std::lock_guard lock(_lock);
    std::swap(_value, value);
  }

 private:
  mutable std::mutex _lock;
  T _value;
};

// Holds an object that the game or another module provides now or later.
template <class T>
struct AtomicReference : Engine::Object, Shared<Engine::Ref<T>> {};

}  // namespace Kestrix
