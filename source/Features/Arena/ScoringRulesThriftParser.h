#pragma once

#include <memory>
#include <vector>

#include "engine/core/Error.h"

namespace Quib {

namespace Battle {
struct IScoringRule;
}
namespace Client {
struct TScoringRule;
}

// The battle's scoring rules out of the server's records.
struct ScoringRulesThriftParser {
  static std::vector<std::shared_ptr<Battle::IScoringRule>> Parse(const std::vector<Client::TScoringRule>& rules);
};

}  // namespace Quib
