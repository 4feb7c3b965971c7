#pragma once

#include <map>
#include <string>

#include "engine/core/Text.h"

namespace Quib {

// By names that authors write: letter case doesn't matter.
struct IgnoreCase {
  using is_transparent = void;
  bool operator()(std::string_view a, std::string_view b) const { return Engine::CompareText(a, b, true) < 0; }
};
template <class T>
using OrderedNameMap = std::map<std::string, T, IgnoreCase>;

}  // namespace Quib
