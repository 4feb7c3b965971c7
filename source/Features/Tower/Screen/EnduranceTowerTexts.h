#pragma once

#include <string>

#include "client/SortedMap.h"

namespace Quib {

// The names of floors and stages in the player's language.
struct EnduranceTowerTexts {
  using Keys = Client::SortedMap<std::string, std::string>;
  static std::string NumberedTitle(const Keys& keys, int32_t index);  // "Battle 3" for index 2
  // The sentence with such a name in it. `sentence` is the key of its text.
  static std::string NumberedTitleIn(const std::string& sentence, const Keys& keys, int32_t index);
};

}  // namespace Quib
