#include "sdk/attribution/EventRuleConfigService.h"

#include "sdk/remoteconfig/ConfigType.h"
#include "sdk/remoteconfig/RemoteConfigPackage.h"

namespace Kestrix::Attribution {

using RemoteConfig::RemoteConfigPackage;

DESCRIBE(AttributionRule, void, predicate, eventId, enabled, description);

EventRuleConfigService::EventRuleConfigService(IAttributionApi& attribution, std::string eventForwarderConfigName)
    : _attribution(attribution), _eventForwarderConfigName(std::move(eventForwarderConfigName)) {
  RemoteConfigPackage::DynamicRemoteConfigApi->OnFetchCompleted().Add(
      Engine::Bind<&EventRuleConfigService::SetRemoteConfigEventRules>(this));
  SetRemoteConfigEventRules();
}

void EventRuleConfigService::SetRemoteConfigEventRules() {
  auto configType = RemoteConfigPackage::DynamicRemoteConfigApi->GetConfigType(_eventForwarderConfigName);
  Engine::OrderedMap<std::string, AttributionRule, Engine::EqualIgnoringCase> rules;
  for (const auto& property : configType.GetAllConfigProperties()) {
    auto rule = property.GetValue<AttributionRule>();  // disabled if invalid
    if (rule.enabled) rules.emplace(property.key, rule);
  }
  for (const auto& [key, rule] : rules) {
    if (_knownRules.insert(key).second) AddRule(rule);
  }
}

void EventRuleConfigService::AddRule(const AttributionRule& rule) {
  auto& eventIds = _eventIds[rule.predicate];
  eventIds.push_back(rule.eventId);
  if (eventIds.size() > 1) return;
  Engine::Callback<void(const RuleEngine::EventMetaData&)> send =
      Engine::Bind(this, [this, predicate = rule.predicate](const auto& event) { SendEvents(predicate, event); });
  RuleEngine::RuleEnginePackage::ReactivePredicateApi->AddPredicate(rule.predicate, send);
}

// Payments include their amounts; other events are sent without data.
static std::map<std::string, std::string> FormatEventData(const RuleEngine::EventMetaData& event) {
  std::map<std::string, std::string> data;
  if (event.GetData("event_name").ToText() != "sys_payment") return data;
  for (const char* name : {"event_name", "amount_us", "amount_local", "local_currency_type"}) {
    if (auto value = event.GetData(name); !value.IsNone()) data[name] = value.ToText();
  }
  return data;
}

void EventRuleConfigService::SendEvents(const std::string& predicate, const RuleEngine::EventMetaData& event) const {
  for (const std::string& eventId : _eventIds.at(predicate)) _attribution.SendEvent(eventId, FormatEventData(event));
}

}  // namespace Kestrix::Attribution
