#pragma once

#include <set>

#include "sdk/attribution/AttributionPackage.h"
#include "sdk/ruleengine/RuleEnginePackage.h"

namespace Kestrix::Attribution {

// Which of the game's events the attribution services hear of, and by which token of theirs.
struct AttributionRule {
  std::string predicate, eventId;
  bool enabled = false;
  std::string description;
  RECORD(AttributionRule)
};

// Sends events on by rules that the publisher settles from afar. A rule holds from the fetch that brings it to the end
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
  // By predicate: the rule engine keeps one callback for each, which sends all its events.
  std::map<std::string, std::vector<std::string>> _eventIds;
};

}  // namespace Kestrix::Attribution
