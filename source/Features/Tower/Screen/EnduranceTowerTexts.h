#pragma once

#include <string>

#include "client/SortedMap.h"

namespace Quib {

// The names of floors and stages, as players read them.
struct EnduranceTowerTexts {
  using Keys = Client::SortedMap<std::string, std::string>;
  static std::string NumberedTitle(const Keys& keys, int32_t index);  // "Battle 3", of the stage in place 2
  // `sentence` is the key of a text that names it.
  static std::string NumberedTitleIn(const std::string& sentence, const Keys& keys, int32_t index);
};

}  // namespace Quib
