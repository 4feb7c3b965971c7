#pragma once

#include <string>

namespace Quib {

// A character who would do well in a battle.
struct RecommendedCharacter {
  std::string CharacterId;
  bool IsBest = false;
};

}  // namespace Quib
