// The catalogue of a whole game: 20,000 records. What it costs beside reading them, and what it holds.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include "client/ThriftConvert.h"
#include "protocol/game_models.h"
#include "source/Game/Catalogue/ModelList.h"

namespace Quib {
namespace {

using namespace Client;
using Answer = std::shared_ptr<const TBase>;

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
Answer Read() { return ThriftConvert::DeserializeObject<TListModelsResponse>(StoredCatalogue(), WireFormat::Binary); }

void CatalogueDecoding(benchmark::State& state) {
  for (auto _ : state) {
    Answer answer = Read();
    state.PauseTiming();
    answer.reset();
    state.ResumeTiming();
  }
}
BENCHMARK(CatalogueDecoding)->Unit(benchmark::kMillisecond);

void CatalogueFromStoredBytes(benchmark::State& state) {  // at most 1.6 times the decoding
  for (auto _ : state) {
    CatalogueIndex models = ModelList::Read(Read());
    state.PauseTiming();
    models = {};
    state.ResumeTiming();
  }
}
BENCHMARK(CatalogueFromStoredBytes)->Unit(benchmark::kMillisecond);

void CatalogueRefresh(benchmark::State& state) {  // runs within one frame, so it may take no longer than the decoding
  Answer before = Read();
  CatalogueIndex models = ModelList::Read(before);
  for (auto _ : state) {
    state.PauseTiming();
    Answer answer = Read();
    CatalogueIndex newer = ModelList::Read(answer);
    state.ResumeTiming();
    models.Add(newer);
    models.LeaveAnswer(before);
    state.PauseTiming();
    before = answer;
    newer = {};
    state.ResumeTiming();
  }
}
BENCHMARK(CatalogueRefresh)->Unit(benchmark::kMillisecond);

double InUse() {
  const auto use = mallinfo2();
  return double(use.uordblks + use.hblkhd);
}

void CatalogueMemory(benchmark::State& state) {  // bytes a record beside the answer's own; growth by ten refreshes
  for (auto _ : state) {
    Answer answer = Read();
    const double withoutModels = InUse();
    CatalogueIndex models = ModelList::Read(answer);
    state.counters["bytes"] = (InUse() - withoutModels) / 20'000;
    const double first = InUse();
    for (int i = 0; i < 10; ++i) {
      Answer newer = Read();
      models.Add(ModelList::Read(newer));
      models.LeaveAnswer(answer);
      answer = newer;
    }
    state.counters["growth"] = InUse() / first;
  }
}
BENCHMARK(CatalogueMemory)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace
}  // namespace Quib
