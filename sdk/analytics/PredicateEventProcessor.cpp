#include "sdk/analytics/PredicateEventProcessor.h"

#include "engine/core/Error.h"
#include "engine/core/Time.h"

namespace Kestrix::Analytics {

RuleEngine::RuleValue EventNamespaceProcessor::Get(const std::string& key) {
  if (!CurrentEventProcessed) return {};
  const std::string& name = CurrentEventProcessed->Name;
  size_t dot = key.find('.');
  if (dot == std::string::npos) return key == name;
  if (key.substr(0, dot) != name || key.find('.', dot + 1) != std::string::npos) return {};
  auto found = CurrentEventProcessed->Parameters.find(key.substr(dot + 1));
  if (found != CurrentEventProcessed->Parameters.end()) return found->second;
  throw Engine::KeyNotFoundError("Could not find a value for the key '" + key +
                                 "' in either the ExternalParams or InternalParams dictionaries.");
}

// Evaluates the rules only in the next frame: the worker's lock may be held here, and a rule may track further events.
void PredicateEventProcessor::Process(EventProcess& event) {
  Engine::RunOnMainThread(Engine::Bind(this, [this, event] { EvalPredicates(event); }), true);
}

void PredicateEventProcessor::EvalPredicates(const EventProcess& event) {
  auto rules = RuleEngine::RuleEnginePackage::ReactivePredicateApi;
  if (!rules) return;
  RuleEngine::EventMetaData metaData({{"event_name", event.Name}, {"event_time", event.Time}});
  metaData.AddAll(event.Parameters);
  _eventNamespace.CurrentEventProcessed = &event;
  Engine::Finally end(Engine::Bind(this, [this] { _eventNamespace.CurrentEventProcessed = nullptr; }));
  rules->EvalAllPredicates(metaData);
}

}  // namespace Kestrix::Analytics
