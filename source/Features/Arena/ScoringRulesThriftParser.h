#pragma once

#include <memory>
#include <vector>

namespace Quib {

namespace Battle {
struct IScoringRule;
}
namespace Client {
struct TScoringRule;
}

// The battle's scoring rules out of the server's records.
struct ScoringRulesThriftParser {
  // An empty place: a kind that no battle scores. Of several kinds in one record the last counts.
  static std::vector<std::shared_ptr<Battle::IScoringRule>> Parse(const std::vector<Client::TScoringRule>& rules);
};

}  // namespace Quib
