#pragma once

#include <vector>

#include "source/Battle/Score/CharacterRestrictions.h"

namespace Quib {

namespace Client {
struct TCharacterRestrictionRule;
}

// Reads from the server's records which characters count.
struct CharacterRestrictionThriftParser {
  static std::vector<Battle::CharacterRestrictionRule> Parse(
      const std::vector<Client::TCharacterRestrictionRule>& rules);
};

}  // namespace Quib
