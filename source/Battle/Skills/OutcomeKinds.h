#pragma once

#include <cstdint>

namespace Quib::Battle {

// A set of outcome classes, one bit each.
using OutcomeKinds = uint64_t;
template <class... E>
constexpr OutcomeKinds KindsOf(E... kinds) {
  return ((OutcomeKinds(1) << int32_t(kinds)) | ... | OutcomeKinds(0));
}

}  // namespace Quib::Battle
