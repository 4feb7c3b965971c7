// Updating a cell in a list of rewards.
#include <benchmark/benchmark.h>

#include "engine/assets/Resources.h"
#include "engine/ui/UiRect.h"
#include "source/Features/Rewards/Items/RewardViewModel.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

void RewardCell(benchmark::State& state) {  // for an equal reward at most a fifth of the time for a different one
  Samples::SampleServer server;
  TestFolder folder;
  PlayedGame game;
  game.Start(folder.Path, server.Address());
  game.GoHome();
  auto& canvas = Engine::SceneObject::Create("canvas").Add<Engine::Canvas>();
  const auto cellTemplate = Engine::Resources::Read<Engine::SceneObject>(
      R"({ "type": "Template", "copy": "Assets/Features/Rewards/reward.template", "name": "Reward" })");
  auto& cell = *Engine::Copy(cellTemplate, canvas.Owner()).Find<RewardViewModel>();
  game.App->Frames(2);
  const bool isOther = state.range(0) != 0;
  const Engine::Any rewards[] = {std::make_shared<GIItemDropEntity>("gold", 20),
                                 std::make_shared<GIItemDropEntity>(isOther ? "gems" : "gold", 20)};
  size_t i = 0;
  for (auto _ : state) cell.UpdateIfDirty(rewards[++i % 2]);
  game.App.reset();
}
BENCHMARK(RewardCell)->ArgName("other")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Quib
