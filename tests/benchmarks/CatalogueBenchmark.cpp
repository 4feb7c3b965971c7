// The catalogue of a whole game with 20,000 records: its time compared with decoding them, and its memory.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include "client/ThriftConvert.h"
#include "protocol/game_models.h"
#include "source/Game/Catalogue/ModelList.h"

namespace Quib {
namespace {

using namespace Client;
using Response = std::shared_ptr<const TBase>;

const Engine::Bytes& StoredCatalogue() {
  static const Engine::Bytes bytes = [] {
    TListModelsResponse models;
    for (int i = 0; i < 20'000; ++i) {
      const std::string number = std::to_string(100'000 + i);
      TRegion region;
      region.Id = "281d9e61-165d-945a-854f-a22939" + number;
      region.Name = "an_item_of_the_catalogue_" + number;
      region.RequiredPlayerLevel = int16_t(i % 60);
      region.AssetsMap[TEAssetType::ICON] = "b76df546-1210-d21c-6ff7-d66595" + number;
      region.AssetsMap[TEAssetType::BACKGROUND] = "b76df546-1210-d21c-6ff7-d66596" + number;
      region.LocalizationKeysMap["TITLE"] = region.Name + "_name";
      region.LocalizationKeysMap["DESCRIPTION"] = region.Name + "_description";
      models.RegionListResponse->RegionList.push_back(std::move(region));
    }
    return ThriftConvert::SerializeObject(models, WireFormat::Binary);
  }();
  return bytes;
}
Response Read() { return ThriftConvert::DeserializeObject<TListModelsResponse>(StoredCatalogue(), WireFormat::Binary); }

void CatalogueDecoding(benchmark::State& state) {
  for (auto _ : state) {
    Response response = Read();
    state.PauseTiming();
    response.reset();
    state.ResumeTiming();
  }
}
BENCHMARK(CatalogueDecoding)->Unit(benchmark::kMillisecond);

void CatalogueFromStoredBytes(benchmark::State& state) {  // at most 1.6 times as long as decoding
  for (auto _ : state) {
    CatalogueIndex models = ModelList::Read(Read());
    state.PauseTiming();
    models = {};
    state.ResumeTiming();
  }
}
BENCHMARK(CatalogueFromStoredBytes)->Unit(benchmark::kMillisecond);

void CatalogueRefresh(benchmark::State& state) {  // at most as long as decoding, because it runs within one frame
  Response before = Read();
  CatalogueIndex models = ModelList::Read(before);
  for (auto _ : state) {
    state.PauseTiming();
    Response response = Read();
    CatalogueIndex newer = ModelList::Read(response);
    state.ResumeTiming();
    models.Add(newer);
    models.DetachFromResponse(before);
    state.PauseTiming();
    before = response;
    newer = {};
    state.ResumeTiming();
  }
}
BENCHMARK(CatalogueRefresh)->Unit(benchmark::kMillisecond);

double InUse() {
  const auto use = mallinfo2();
  return double(use.uordblks + use.hblkhd);
}

// Bytes per record besides the response itself; growth after ten refreshes.
void CatalogueMemory(benchmark::State& state) {
  for (auto _ : state) {
    Response response = Read();
    const double withoutModels = InUse();
    CatalogueIndex models = ModelList::Read(response);
    state.counters["bytes"] = (InUse() - withoutModels) / 20'000;
    const double first = InUse();
    for (int i = 0; i < 10; ++i) {
      Response newer = Read();
      models.Add(ModelList::Read(newer));
      models.DetachFromResponse(response);
      response = newer;
    }
    state.counters["growth"] = InUse() / first;
  }
}
BENCHMARK(CatalogueMemory)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace
}  // namespace Quib
