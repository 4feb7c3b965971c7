#pragma once

#include "engine/core/Type.h"

namespace Quib {

struct ClassHelper {
  // The same in every run, another one as soon as a member is added, renamed or taken away: what was stored with
  // another one lacks members or has old ones. A record within the record has a number of its own.
  template <class T>
  static int32_t GetHashCode() {
    return GetHashCode(T::OwnType);
  }
  static int32_t GetHashCode(const Engine::Type& type);
};

}  // namespace Quib
