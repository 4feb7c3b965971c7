#pragma once

#include <set>

#include "sdk/attribution/AttributionPackage.h"
#include "sdk/ruleengine/RuleEnginePackage.h"

namespace Kestrix::Attribution {

// Defines which event of the game is reported to the attribution services, and under which of their tokens.
struct AttributionRule {
  std::string predicate, eventId;
  bool enabled = false;
  std::string description;
  RECORD(AttributionRule)
};

// Forwards events by rules that the publisher sets remotely. Once a rule has been read, it remains valid until the end
// of this run.
class EventRuleConfigService : public Engine::Object {
 public:
  EventRuleConfigService(IAttributionApi& attribution, std::string eventForwarderConfigName);

 private:
  void SetRemoteConfigEventRules();
  void AddRule(const AttributionRule& rule);
  void SendEvents(const std::string& predicate, const RuleEngine::EventMetaData& event) const;

  IAttributionApi& _attribution;
  const std::string _eventForwarderConfigName;
  std::set<std::string> _knownRules;
  // By predicate: the rule engine accepts only one callback per predicate, which sends all its events.
  std::map<std::string, std::vector<std::string>> _eventIds;
};

}  // namespace Kestrix::Attribution
