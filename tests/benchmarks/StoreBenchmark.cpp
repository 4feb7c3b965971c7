// Showing the cards of a store.
#include <benchmark/benchmark.h>

#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Inventory.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Features/Store/StoreProductViewData.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

// Adds products until the store has `count`, each with its own event.
void Fill(Samples::SampleServer& server, int64_t count) {
  auto world = server.World();
  auto& catalogue = world->Of<Samples::Catalogue>();
  auto& products = catalogue.Models.ConversionProductListResponse->ConversionProductList;
  auto& events = catalogue.Models.StoreOffersLiveOpsEventListResponse->StoreOffersLiveOpsEventList;
  auto& store =
      world->Players.begin()->second.Of<Samples::Inventory>().Items.PlayerStoreListResponse->PlayerStoreList[0];
  for (int64_t place = int64_t(store.StoreProductInfoList.size()); place < count; ++place) {
    const std::string id = "bench_" + std::to_string(place);
    auto product = products[0];
    product.Id = product.Name = id;
    product.IsBadged = true;
    products.push_back(product);
    auto& event = events.emplace_back();
    event.Id = event.Name = "offer_" + id;
    event.TagStoreOfferPropertiesMap[id].MaxPurchases = 5;
    auto& reference = store.ProductReferenceGroupList[0].PrioritizedModelReferences.emplace_back();
    reference.Tag = id;
    reference.ModelReferenceIdentifier = {id};
    auto& offer = store.StoreProductInfoList.emplace_back();
    offer.EventId = "offer_" + id;
    offer.ProductId = id;
  }
  catalogue.Publish();
}

void StoreCards(benchmark::State& state) {  // with 1,000 products at most 12 times as long as with 100
  Samples::SampleServer server;
  TestFolder folder;
  Fill(server, state.range(0));
  PlayedGame game;
  game.Start(folder.Path, server.Address());
  game.GoHome();
  auto stores = PlayedGame::Locator().Resolve<StoreFacade>();
  std::vector<StoreFacade::Card> cards;
  for (auto _ : state) {
    cards.clear();
    stores->GetStoreProductList("my_store", cards);
  }
  state.counters["cards"] = double(cards.size());
  cards.clear();
  game.App.reset();
}
BENCHMARK(StoreCards)->Arg(100)->Arg(1'000)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Quib
