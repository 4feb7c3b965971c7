#pragma once

#include "engine/core/Any.h"

namespace Quib {

struct IScrollRectTarget {
  virtual ~IScrollRectTarget() = default;
  virtual bool IsTarget(const Engine::Any& o) const = 0;  // whether this item of a list shows `o`
};

}  // namespace Quib
