// The time that an event costs the game's thread. Goal: at most 2 µs. Everything else happens on the worker thread.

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
  int64_t count = 0;
  for (auto _ : state) {
    AnalyticsPackage::AnalyticsEventApi->TrackLevelUp("12", "11", {}, {{"stack_name", "live"}, {"seconds", 71.5}});
    if (++count % state.range(0) != 0) continue;
    state.PauseTiming();
    app.Frame();
    usleep(2000);
    state.ResumeTiming();
  }
}
// First as many events as in a busy frame, then far more than any frame has.
BENCHMARK(TrackedEvent)->Arg(100)->Arg(200'000)->Iterations(100'000)->Unit(benchmark::kMicrosecond);

}  // namespace
