#include "source/Features/Arena/ScoringRulesThriftParser.h"

#include "protocol/arena_scoring.h"

namespace Quib {

std::vector<std::shared_ptr<Battle::IScoringRule>> ScoringRulesThriftParser::Parse(
    const std::vector<Client::TScoringRule>& rules) {
  if (rules.empty()) return {};
  Engine::NotBuilt("ScoringRulesThriftParser::Parse");
}

}  // namespace Quib
