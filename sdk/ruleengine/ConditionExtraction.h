#pragma once

#include <string>
#include <vector>

#include "sdk/ruleengine/RuleEnginePredicateParser.h"

namespace Kestrix::RuleEngine {

// Returns the single conditions of a rule, each as a predicate of its own: all comparisons, and all other operands of
// AND and OR, in the order of the text.
std::vector<std::string> ExtractConditions(const Node& tree);

}  // namespace Kestrix::RuleEngine
