#pragma once

#include <vector>

#include "source/Battle/Score/CharacterRestrictions.h"

namespace Quib {

namespace Client {
struct TCharacterRestrictionRule;
}

// Which characters count, out of the server's records.
struct CharacterRestrictionThriftParser {
  static std::vector<Battle::CharacterRestrictionRule> Parse(
      const std::vector<Client::TCharacterRestrictionRule>& rules);
};

}  // namespace Quib
