#pragma once

#include "sdk/ruleengine/RuleEnginePackage.h"
#include "sdk/ruleengine/RuleEnginePredicateParser.h"

namespace Kestrix::RuleEngine {

using NamespaceProcessors = Engine::OrderedMap<std::string, Engine::Ref<INamespaceProcessor>>;

// The value of a rule's tree. Throws where a name's first half is unknown, where a value has the wrong kind, and what
// the processors throw.
RuleValue Evaluate(const Node& node, const NamespaceProcessors& processors);
bool AsBoolean(const RuleValue& value);

}  // namespace Kestrix::RuleEngine
