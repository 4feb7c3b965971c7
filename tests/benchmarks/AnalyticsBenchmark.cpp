// What an event costs the thread of the game that tells it: 2 µs at most are wanted. All else is the worker's.

#include <benchmark/benchmark.h>

#include "engine/Application.h"
#include "sdk/Sdk.h"
#include "sdk/analytics/AnalyticsPackage.h"

namespace {

using Kestrix::Analytics::AnalyticsPackage;

void TrackedEvent(benchmark::State& state) {
  Kestrix::AddSdk();
  Engine::Application app;
  app.Start();
  app.Frames(2);
  for (auto _ : state) {
    AnalyticsPackage::AnalyticsEventApi->TrackLevelUp("12", "11", {}, {{"stack_name", "live"}, {"seconds", 71.5}});
  }
}
BENCHMARK(TrackedEvent)->Iterations(100'000)->Unit(benchmark::kMicrosecond);

}  // namespace
