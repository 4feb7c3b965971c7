// Evaluating 100 stored rules for one event. Goal: at most 0.2 ms; "of_limit" is the fraction of that. For comparison
// also the same rules when their texts are parsed each time.

#include <benchmark/benchmark.h>

#include "sdk/ruleengine/PredicateService.h"

namespace {

struct Event : Kestrix::RuleEngine::GenericNamespaceProcessor {
  Kestrix::RuleEngine::RuleValue Get(const std::string& key) override { return key == "battle_end.score" ? 12 : 0; }
};

void EventAgainstHundredRules(benchmark::State& state, bool areStored) {
  Kestrix::RuleEngine::PredicateService service;
  Event event;
  int64_t hits = 0;
  service.AddNamespaceProcessor("Event", &event);
  std::vector<std::string> rules;
  for (int i = 0; i < 100; ++i) {
    rules.push_back("(Event:battle_end.score >= " + std::to_string(i) +
                    " OR Event:level_up = true) AND Event:battle_end.mode IN [\"campaign\",\"arena\",\"0\"]");
    if (areStored) service.AddPredicate(rules.back(), [&hits] { ++hits; });
  }
  for (auto _ : state) {
    if (areStored) {
      service.EvalAllPredicates();
    } else {
      for (const std::string& rule : rules) hits += service.Eval(rule);
    }
  }
  if (hits != 13 * state.iterations()) state.SkipWithError("A rule gave a wrong answer.");
  using benchmark::Counter;
  state.counters["of_limit"] = Counter(0.0002, Counter::kIsIterationInvariantRate | Counter::kInvert);
}
BENCHMARK_CAPTURE(EventAgainstHundredRules, stored, true)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(EventAgainstHundredRules, read_anew, false)->Unit(benchmark::kMicrosecond);

}  // namespace
