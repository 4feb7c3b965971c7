#pragma once

#include "sdk/analytics/EventProcessorService.h"
#include "sdk/ruleengine/RuleEnginePackage.h"

namespace Kestrix::Analytics {

// Evaluates "Event:level_up" in a rule as true if this is the current event, and "Event:level_up.level" as a parameter
// of it.
struct EventNamespaceProcessor : RuleEngine::GenericNamespaceProcessor {
  const EventProcess* CurrentEventProcessed = nullptr;  // null if no event is being evaluated

 protected:
  RuleEngine::RuleValue Get(const std::string& key) override;
};

// Evaluates the publisher's rules for each event. This happens on the main thread, since rules read the player's data.
class PredicateEventProcessor : public Engine::Object, public IEventProcessor {
 public:
  explicit PredicateEventProcessor(EventNamespaceProcessor& eventNamespace) : _eventNamespace(eventNamespace) {}
  int32_t Priority() const override { return 100000; }
  void Process(EventProcess& event) override;

 private:
  void EvalPredicates(const EventProcess& event);
  EventNamespaceProcessor& _eventNamespace;
};

}  // namespace Kestrix::Analytics
