// The time of an idle frame at home, divided by its time without the houses. Goal: at most 2.
#include <benchmark/benchmark.h>

#include "source/Features/Home/Town/BaseHomeScreenSlot.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

void HousesOfTheTown(benchmark::State& state) {
  Samples::SampleServer server;
  TestFolder folder;
  PlayedGame game;
  game.Start(folder.Path, server.Address());
  game.GoHome();
  game.Wait(10);
  const auto houses = Engine::Scenes::FindAll<BaseHomeScreenSlot>();
  const auto measure = [&](bool areThere) {
    for (auto* house : houses) house->Owner().SetActive(areThere);
    game.App->Frames(50);
    const auto start = std::chrono::steady_clock::now();
    game.App->Frames(500);
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
  };
  double with = 0, without = 0;
  for (auto _ : state) {  // alternates, so that other load on the machine affects both equally
    without += measure(false);
    with += measure(true);
  }
  state.counters["ratio"] = with / without;
}
BENCHMARK(HousesOfTheTown)->Unit(benchmark::kMillisecond)->Iterations(5);

}  // namespace
}  // namespace Quib
