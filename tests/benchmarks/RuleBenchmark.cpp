// One event against 100 stored rules: 0.2 ms at most are wanted.

#include <benchmark/benchmark.h>

#include "sdk/ruleengine/PredicateService.h"

namespace {

struct Event : Kestrix::RuleEngine::GenericNamespaceProcessor {
  Kestrix::RuleEngine::RuleValue Get(const std::string& key) override { return key == "battle_end.score" ? 12 : 0; }
};

void EventAgainstHundredRules(benchmark::State& state) {
  Kestrix::RuleEngine::PredicateService service;
  Event event;
  int64_t hits = 0;
  service.AddNamespaceProcessor("Event", &event);
  for (int i = 0; i < 100; ++i) {
    service.AddPredicate("(Event:battle_end.score >= " + std::to_string(i) +
                             " OR Event:level_up = true) AND Event:battle_end.mode IN [\"campaign\",\"arena\",\"0\"]",
                         [&hits] { ++hits; });
  }
  for (auto _ : state) service.EvalAllPredicates();
  if (hits != 13 * state.iterations()) state.SkipWithError("A rule gave a wrong answer.");
}
BENCHMARK(EventAgainstHundredRules)->Unit(benchmark::kMicrosecond);

}  // namespace
