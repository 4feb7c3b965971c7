#pragma once

#include "engine/core/Any.h"

namespace Quib {

inline bool IsList(const Engine::Any& value) {
  return value.Table() && value.Table()->Is == Engine::AnyKind::Category::List;
}

}  // namespace Quib
