#pragma once

#include <concepts>
#include <cstdint>

namespace Quib {

template <class T>
concept IOrderedObject = requires(const T& object) {
  { object.GetOrder() } -> std::convertible_to<int32_t>;
};

// What has an order on the war's map, ascending; also by pointers, of which those to nothing come first.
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
