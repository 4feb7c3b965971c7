#pragma once

#include "sdk/analytics/EventProcessorService.h"
#include "sdk/ruleengine/RuleEnginePackage.h"

namespace Kestrix::Analytics {

// "Event:level_up" in a rule: whether that is what has happened; "Event:level_up.level": a parameter of it.
struct EventNamespaceProcessor : RuleEngine::GenericNamespaceProcessor {
  const EventProcess* CurrentEventProcessed = nullptr;  // none: no event is being looked at

 protected:
  RuleEngine::RuleValue Get(const std::string& key) override;
};

// Asks the publisher's rules about each event. They read the player's data, so they are asked on the main thread.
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
