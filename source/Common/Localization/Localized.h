#pragma once

#include "source/Common/Util/StringUtils.h"

namespace Quib {

// What the player reads in place of a key: Localized("win_battles", 3) is "Win 3 battles" in his language. A key
// without a text is shown itself.
std::string Localized(std::string_view key);
template <class... A>
  requires(sizeof...(A) > 0)
std::string Localized(std::string_view key, const A&... values) {
  return StringUtils::TryFormat(Localized(key), values...);
}

}  // namespace Quib
