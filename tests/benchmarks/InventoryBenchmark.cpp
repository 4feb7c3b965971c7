// A change of 10 items, from the server's bytes to the listeners. It must not depend on how many items there are.
#include <benchmark/benchmark.h>

#include "client/ServiceResponse.h"
#include "client/ThriftConvert.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/envelope.h"
#include "protocol/player_items.h"
#include "tests/support/OwnedItems.h"

namespace Quib {
namespace {

using namespace Client;

std::string IdOf(const char* start, int i) { return start + std::to_string(100'000 + i); }

Engine::Bytes Change(int held, int round) {
  TResponseWrapper reply;
  auto& materials = reply.ModifiedPlayerModels->PlayerMaterialListResponse->PlayerMaterialList;
  for (int i = 0; i < 10; ++i) {
    const int at = (round * 7919 + i * held / 10) % held;
    TPlayerMaterial& material = materials.emplace_back();
    material.Id = IdOf("281d9e61-165d-945a-854f-a22939", at);
    material.ItemId = IdOf("b76df546-1210-d21c-6ff7-d66595", at);
    material.Quantity = round;
  }
  return ThriftConvert::SerializeObject(reply);
}

void InventoryChange(benchmark::State& state) {  // with 20,000 at most 1.5 times as long as with 100
  OwnedItems player;
  player.Facade.Initialize();
  size_t received = 0;
  Morvent::MessageRouter::AddListener<InventoryItemsMessage>(
      [&received](const InventoryItemsMessage& message) { received += message.Items.size(); });
  const int held = int(state.range(0));
  InventoryService::Items items;
  for (int i = 0; i < held; ++i) {
    items.push_back(std::make_shared<PlayerItem>(IdOf("281d9e61-165d-945a-854f-a22939", i),
                                                 IdOf("b76df546-1210-d21c-6ff7-d66595", i), EPlayerItemType::Material,
                                                 1));
  }
  player.Inventory.CacheUpdate(items, {});
  player.Catalogue.Status = EStatus::Ready;
  std::vector<Engine::Bytes> changes;
  for (int round = 0; round < 500; ++round) changes.push_back(Change(held, round));
  size_t round = 0;
  for (auto _ : state) {
    player.Services.PassOnChanges(TypedParsedServiceResponse<TBase>(changes[round++ % changes.size()]));
  }
  benchmark::DoNotOptimize(received);
}
BENCHMARK(InventoryChange)->Arg(100)->Arg(20'000)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Quib
