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
// As many events as in a busy frame; then more than one frame ever sees, all at once.
BENCHMARK(TrackedEvent)->Arg(100)->Arg(200'000)->Iterations(100'000)->Unit(benchmark::kMicrosecond);

}  // namespace
