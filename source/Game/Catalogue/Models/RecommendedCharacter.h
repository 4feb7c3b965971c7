#pragma once

#include <string>

namespace Quib {

// A character that is recommended for a battle.
struct RecommendedCharacter {
  std::string CharacterId;
  bool IsBest = false;
};

}  // namespace Quib
