#pragma once

#include "source/Common/Util/StringUtils.h"

namespace Quib {

// Returns the text of a key in the player's language: Localized("win_battles", 3) is "Win 3 battles". If the key has no
// text, returns the key itself.
std::string Localized(std::string_view key);
template <class... A>
  requires(sizeof...(A) > 0)
std::string Localized(std::string_view key, const A&... values) {
  return StringUtils::TryFormat(Localized(key), values...);
}

}  // namespace Quib
