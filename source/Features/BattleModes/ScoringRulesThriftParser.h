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

// Makes a battle's scoring rules from the server's records.
struct ScoringRulesThriftParser {
  // Null for a rule that no battle scores. If a record has several rules, the last one counts.
  static std::vector<std::shared_ptr<Battle::IScoringRule>> Parse(const std::vector<Client::TScoringRule>& rules);
};

}  // namespace Quib
