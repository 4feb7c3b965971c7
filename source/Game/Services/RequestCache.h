#pragma once

#include <functional>

#include "engine/core/Time.h"

namespace Quib {

// Caches a response for a while, so that the server isn't asked again. If T can be null, a null value is never valid.
template <class T>
class RequestCache {
 public:
  RequestCache(std::function<bool()> isExpired, float lifetimeSeconds)
      : _isExpired(std::move(isExpired)), _lifetime(lifetimeSeconds) {}

  void Set(T value) {
    _value = std::move(value);
    _expiresAt = Engine::Time::Now() + _lifetime;
  }
  const T& Get() const { return _value; }  // valid or not
  bool IsValid() const { return _value && _expiresAt > Engine::Time::Now() && !_isExpired(); }

 private:
  std::function<bool()> _isExpired;
  double _lifetime, _expiresAt = 0;  // seconds of game time
  T _value{};
};

}  // namespace Quib
