// A catalogue response of 20,000 records, read and written by our code and by the code that the standard Thrift
// compiler generates from the same schema.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include "protocol/game_models.h"
#include "standard/game_models_types.h"
#include "tests/client/RandomRecord.h"
#include "tests/client/StandardRecords.h"

using Quib::Client::ThriftConvert;
using Quib::Client::WireFormat;

namespace {

using OurCatalogue = Quib::Client::TListModelsResponse;
using StandardCatalogue = quib::protocol::game_models::TListModelsResponse;

// The most frequent kinds of records in a catalogue, in the proportions of a large one.
OurCatalogue MakeCatalogue() {
  RandomRecord random(7);
  random.Density = 0.8;
  random.IsRegular = true;
  random.MaxElements = 3;
  random.MaxLetters = 40;
  OurCatalogue catalogue;
  auto add = [&](auto& list, size_t count) {
    list.resize(count);
    for (auto& record : list) random.Fill(record, 3);
  };
  add(catalogue.TokenListResponse->TokenList, 2000);
  add(catalogue.CharacterPieceListResponse->CharacterPieceList, 1000);
  add(catalogue.CharacterListResponse->CharacterList, 1000);
  add(catalogue.UpgradeCharacterLevelRecipeListResponse->UpgradeCharacterLevelRecipeList, 6000);
  add(catalogue.CrateListResponse->CrateList, 2000);
  add(catalogue.StageListResponse->StageList, 4000);
  add(catalogue.RewardListResponse->RewardList, 4000);
  return catalogue;
}

const Engine::Bytes& Encoded(WireFormat format) {
  static const OurCatalogue catalogue = MakeCatalogue();
  static const Engine::Bytes compact = ThriftConvert::SerializeObject(catalogue);
  static const Engine::Bytes binary = ThriftConvert::SerializeObject(catalogue, WireFormat::Binary);
  return format == WireFormat::Compact ? compact : binary;
}

// Returns the memory that stays allocated after `make`, including its result.
template <class Make>
double MemoryOf(Make make) {
  auto used = [] { return mallinfo2().uordblks + mallinfo2().hblkhd; };
  size_t before = used();
  auto made = make();
  return double(used() - before);
}

// Measures only the reading. The game keeps the catalogue, and releasing it takes equally long for both.
template <class Make>
void MeasureReading(benchmark::State& state, Make make) {
  auto format = WireFormat(state.range(0));
  const Engine::Bytes& bytes = Encoded(format);
  // Keeps free memory in the process, as in a running game. Otherwise the kernel's work for new pages would be
  // measured.
  mallopt(M_TRIM_THRESHOLD, INT32_MAX);
  mallopt(M_MMAP_THRESHOLD, 32 << 20);
  for (auto _ : state) {
    auto start = std::chrono::steady_clock::now();
    auto catalogue = make(bytes, format);
    state.SetIterationTime(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
  }
  state.counters["memory"] = MemoryOf([&] { return make(bytes, format); });
  state.SetBytesProcessed(int64_t(state.iterations() * bytes.size()));
}

std::shared_ptr<StandardCatalogue> ReadStandard(const Engine::Bytes& bytes, WireFormat format) {
  auto catalogue = std::make_shared<StandardCatalogue>();
  catalogue->read(OpenStandard(bytes, format).get());
  return catalogue;
}

void ReadOurs(benchmark::State& state) { MeasureReading(state, ThriftConvert::DeserializeObject<OurCatalogue>); }
void ReadStandards(benchmark::State& state) { MeasureReading(state, ReadStandard); }

void WriteOurs(benchmark::State& state) {
  auto format = WireFormat(state.range(0));
  auto catalogue = ThriftConvert::DeserializeObject<OurCatalogue>(Encoded(format), format);
  for (auto _ : state) benchmark::DoNotOptimize(ThriftConvert::SerializeObject(*catalogue, format));
  state.SetBytesProcessed(int64_t(state.iterations() * Encoded(format).size()));
}

void WriteStandards(benchmark::State& state) {
  auto format = WireFormat(state.range(0));
  auto catalogue = ReadStandard(Encoded(format), format);
  for (auto _ : state) {
    auto buffer = std::make_shared<apache::thrift::transport::TMemoryBuffer>();
    catalogue->write(OpenStandard(buffer, format).get());
    benchmark::DoNotOptimize(buffer);
  }
  state.SetBytesProcessed(int64_t(state.iterations() * Encoded(format).size()));
}

void BothFormats(benchmark::internal::Benchmark* benchmark) {
  benchmark->ArgName("binary")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);
}
BENCHMARK(ReadOurs)->Name("ReadCatalogue/ours")->Apply(BothFormats)->UseManualTime();
BENCHMARK(ReadStandards)->Name("ReadCatalogue/standard")->Apply(BothFormats)->UseManualTime();
BENCHMARK(WriteOurs)->Name("WriteCatalogue/ours")->Apply(BothFormats);
BENCHMARK(WriteStandards)->Name("WriteCatalogue/standard")->Apply(BothFormats);

}  // namespace
