#pragma once

#include <map>
#include <string>

#include "engine/core/Text.h"

namespace Quib {

// Compares names that authors write, without regard to letter case.
struct IgnoreCase {
  using is_transparent = void;
  bool operator()(std::string_view a, std::string_view b) const { return Engine::CompareText(a, b, true) < 0; }
};
template <class T>
using OrderedNameMap = std::map<std::string, T, IgnoreCase>;

}  // namespace Quib
