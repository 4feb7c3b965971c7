#pragma once

#include "engine/core/Type.h"

namespace Quib {

struct ClassHelper {
  // A number that is the same in every run, but changes when a member is added, renamed or removed. Data that was
  // stored with another number lacks members, or has old ones. A record within the record has its own number.
  template <class T>
  static int32_t GetHashCode() {
    return GetHashCode(T::OwnType);
  }
  static int32_t GetHashCode(const Engine::Type& type);
};

}  // namespace Quib
