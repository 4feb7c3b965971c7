#pragma once

#include "engine/core/Json.h"

namespace Morvent {

struct DeepCopy {
  // Copies a value by writing and reading it as data, so that it shares nothing with the original.
  template <class T>
  static T Copy(const T& original) {
    return Engine::Json::Read<T>(Engine::Json::Write(const_cast<T&>(original)));
  }
};

}  // namespace Morvent
