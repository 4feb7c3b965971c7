#pragma once

#include <utility>

#include "engine/core/Callback.h"

namespace Morvent {

// A value that is created when it is first read, such as a service that doesn't exist yet or a component of the owner.
template <class T>
class LazyObject {
 public:
  using InitializeDelegate = Engine::Callback<T()>;
  using DisposeDelegate = Engine::Callback<void(T)>;

  explicit LazyObject(InitializeDelegate initialize, DisposeDelegate dispose = {})
      : _initializeDelegate(std::move(initialize)), _disposeDelegate(std::move(dispose)) {}

  // Returns the value. During its creation, the creating function gets an empty one. If the creation fails, the next
  // call tries again.
  T& Value() const {
    if (_hasValue || _isInitializing) return _value;
    _isInitializing = true;
    try {
      _value = _initializeDelegate();
    } catch (...) {
      _isInitializing = false;
      throw;
    }
    _isInitializing = false;
    _hasValue = true;
    return _value;
  }
  bool HasValue() const { return _hasValue; }

  // Drops the value; the next read creates a new one.
  void Dispose() {
    if (!std::exchange(_hasValue, false)) return;
    _disposeDelegate(std::exchange(_value, T()));
  }

 private:
  InitializeDelegate _initializeDelegate;
  DisposeDelegate _disposeDelegate;
  mutable T _value{};
  mutable bool _hasValue = false;
  mutable bool _isInitializing = false;
};

}  // namespace Morvent
