#pragma once

#include "engine/core/Any.h"

namespace Quib {

// Holds one component for each type. A second component of the same type is ignored.
template <class TComponentType>
class ComponentList {
 public:
  void AddComponent(const TComponentType& componentType, Engine::Any value) {
    _components.emplace(componentType, std::move(value));
  }
  template <class T>
  bool GetComponent(const TComponentType& componentType, T& result) const {  // false: there is none
    const auto found = _components.find(componentType);
    if (found == _components.end()) return false;
    Engine::FromAny(found->second, result);
    return true;
  }

 private:
  std::unordered_map<TComponentType, Engine::Any> _components;
};

}  // namespace Quib
