// A frame in which the player scrolls through the owned characters. Goal: with 500 at most 1.5 times as long as with
// 50.
#include <benchmark/benchmark.h>

#include "engine/ui/ScrollView.h"
#include "framework/Sound/DoctorAudio.h"
#include "source/Features/Collection/Characters/CollectionItemViewModel.h"
#include "tests/support/Crowd.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

void ScrollThroughCollection(benchmark::State& state) {
  std::mt19937 random{500};
  Samples::SampleServer server;
  Crowd(random).Gather(server, size_t(state.range(0)));
  TestFolder folder;
  PlayedGame game;
  game.Start(folder.Path, server.Address());
  Morvent::DoctorAudio::LogFailures = false;  // taps follow each other faster than their sounds end
  game.GoHome();
  game.App->Frames(600);  // until all battle data is loaded
  Hands::Tap("Heroes");
  Hands::Wait(1);
  auto& list = *Engine::Scenes::FindAll<CollectionItemViewModel>().at(0)->Owner().FindAbove<Engine::ScrollView>();
  float speed = 2000;  // one row in six frames
  for (auto _ : state) {
    if (list.Place().Y <= 0.05f) speed = -2000;
    if (list.Place().Y >= 0.95f) speed = 2000;
    list.Velocity.Y = speed;
    game.App->Frame();
  }
  game.App.reset();
}
BENCHMARK(ScrollThroughCollection)->ArgName("characters")->Arg(50)->Arg(500)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Quib
