#pragma once

#include <concepts>
#include <cstdint>

namespace Quib {

template <class T>
concept IOrderedObject = requires(const T& object) {
  { object.GetOrder() } -> std::convertible_to<int32_t>;
};

// Sorts objects of the war's map by their order, ascending. Takes pointers, too; null ones come first.
struct OrderedObjectComparer {
  template <class A, class B>
  bool operator()(const A& a, const B& b) const {
    if constexpr (IOrderedObject<A>) {
      return a.GetOrder() < b.GetOrder();
    } else {
      return bool(b) && (!a || a->GetOrder() < b->GetOrder());
    }
  }
};

}  // namespace Quib
