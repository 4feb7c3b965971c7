#pragma once

#include <string>
#include <typeindex>

namespace Quib {

struct TypeFormat {
  static std::string GetBeautifiedTypeName(std::type_index type);  // for logs: "ObjectPool<RewardView>"
};

}  // namespace Quib
