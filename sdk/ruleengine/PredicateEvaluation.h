#pragma once

#include "sdk/ruleengine/RuleEnginePackage.h"
#include "sdk/ruleengine/RuleEnginePredicateParser.h"

namespace Kestrix::RuleEngine {

using NamespaceProcessors = Engine::OrderedMap<std::string, Engine::Ref<INamespaceProcessor>>;

// Evaluates a rule's tree. Throws for an unknown namespace and for a value of the wrong type, and passes on exceptions
// of the processors.
RuleValue Evaluate(const Node& node, const NamespaceProcessors& processors);
bool AsBoolean(const RuleValue& value);

}  // namespace Kestrix::RuleEngine
