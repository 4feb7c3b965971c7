#pragma once

#include "engine/core/Json.h"

namespace Morvent {

struct DeepCopy {
  // An independent copy of all that is written as data, whatever the original shares with others.
  template <class T>
  static T Copy(const T& original) {
    return Engine::Json::Read<T>(Engine::Json::Write(const_cast<T&>(original)));
  }
};

}  // namespace Morvent
