// Equipping and removing a gadget, which must not depend on how many gadgets there are.
#include <benchmark/benchmark.h>

#include "client/QuibPlatformFacade.h"
#include "protocol/player_gadgets.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "tests/support/OwnedItems.h"

namespace Quib {
namespace {

void GadgetChange(benchmark::State& state) {  // with 10,000 at most 1.5 times as long as with 100
  OwnedItems player;
  player.Facade.Initialize();
  std::optional<GadgetService> gadgets;
  const auto restart = [&] { gadgets.emplace(player.Services, player.Inventory, player.Catalogue, player.Features); };
  restart();
  InventoryService::Items items;
  for (int64_t i = 0; i < state.range(0); ++i) {
    Client::TPlayerGadget record;
    record.PlayerGadgetId = "gadget_" + std::to_string(i);
    record.GadgetSetId = "set";
    items.push_back(gadgets->CreatePlayerGadgetFrom(record));
  }
  auto& server = Client::QuibPlatformFacade::Instance();
  auto change = [&](size_t place) {
    const std::string& id = items[place]->PlayerItemId;
    gadgets->Equip(0, id, "chief");
    gadgets->Unequip(0, id);
  };
  size_t i = 0;
  for (auto _ : state) {
    if (i % 20 == 0) {  // no server receives the requests, so they would accumulate and distort the measurement
      state.PauseTiming();
      server.Reset();
      server.Suspend();
      restart();
      player.Inventory.CacheUpdate(items, {});
      for (size_t warm = 0; warm < 5; ++warm) change(warm);
      state.ResumeTiming();
    }
    change(i++ % 5);
  }
}
BENCHMARK(GadgetChange)->Arg(100)->Arg(10'000)->Iterations(4'000)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Quib
