// Battles in the whole game, one after the other: the components and the memory left after the 50th, divided by those
// after the 5th. Goal: at most 1.1 for each. Listeners that are never removed increase the memory.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include "app/samples/game/ModePlayer.h"
#include "app/samples/game/UnseenBattle.h"
#include "engine/assets/Resources.h"
#include "source/Features/BattleModes/EndMatchFacade.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Features/BattleView/Director/VadovMaestro.h"
#include "source/Features/BattleView/NewVadovFacade.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

// The player surrenders as soon as the stage is visible, and goes home.
void FightAndSurrender(PlayedGame& game) {
  ModePlayer::Begin("daily");
  const auto battle = game.Locator().Resolve<NewVadovFacade>();
  game.App->FramesUntil([&] { return battle->VadovMaestro && battle->VadovMaestro->IsVadovReady(); }, 5000);
  game.App->Frames(100);
  battle->VadovMaestro->SurrenderBattle();
  const auto end = game.Locator().Resolve<EndMatchSystem>();
  game.App->Frames(50);
  game.App->FramesUntil([&] { return !end->WaitingFinishedRequest; });
  game.Locator().Resolve<EndMatchFacade>()->LeaveBattleToBeforeTeamSelection();
  const auto states = game.Locator().Resolve<QuibStateManager>();
  game.App->FramesUntil([&] { return states->CurrentState() == GameState::Home && !game.Shows("LOADING_01"); });
  game.App->Frames(50);
  game.Locator().Resolve<BackButtonFacade>()->GoHome();
  game.GoHome();
}

void FiftyBattles(benchmark::State& state) {
  UnseenBattle::IsStageSeen = true;
  Samples::SampleServer server;
  TestFolder folder;
  PlayedGame game;
  game.Start(folder.Path, server.Address());
  game.GoHome();
  const auto measure = [&](double& objects, double& memory) {
    Engine::Log::Clear();
    Engine::Resources::ReleaseUnused();
    game.App->Frames(2);
    objects = double(Engine::Scenes::FindAll<Engine::Component>(/*inactiveToo=*/true).size());
    memory = double(mallinfo2().uordblks);
  };
  for (auto _ : state) {
    double objects = 0, memory = 0, objectsAtLast = 0, memoryAtLast = 0;
    for (int32_t i = 1; i <= 50; ++i) {
      FightAndSurrender(game);
      if (i == 5) measure(objects, memory);
    }
    measure(objectsAtLast, memoryAtLast);
    state.counters["objects"] = objectsAtLast / objects;
    state.counters["memory"] = memoryAtLast / memory;
  }
  game.App.reset();
  UnseenBattle::IsStageSeen = false;
}
BENCHMARK(FiftyBattles)->Unit(benchmark::kSecond)->Iterations(1);

}  // namespace
}  // namespace Quib
