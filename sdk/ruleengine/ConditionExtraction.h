#pragma once

#include <string>
#include <vector>

#include "sdk/ruleengine/RuleEnginePredicateParser.h"

namespace Kestrix::RuleEngine {

// What a rule asks for, one by one: each comparison, and each operand of AND and OR that is none. All in the order of
// the text, and each a predicate by itself.
std::vector<std::string> ExtractConditions(const Node& tree);

}  // namespace Kestrix::RuleEngine
