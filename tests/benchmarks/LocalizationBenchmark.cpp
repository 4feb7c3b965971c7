// Loading the texts of 50,000 keys, from the creation of the service until it is ready. Goal: less than 50 ms.

#include <benchmark/benchmark.h>

#include "engine/Application.h"
#include "engine/files/Files.h"
#include "source/Common/Localization/LocInternalImpl.h"
#include "source/Common/Localization/LocalizationService.h"
#include "tests/support/TableOfTexts.h"

namespace {

constexpr int32_t _keys = 50'000;

std::string KeyOf(int32_t index) { return "ui_screen_" + std::to_string(index) + "_description"; }

struct Texts {
  Engine::Application App;
  TableOfTexts Table;
  Engine::Owned<Quib::LocalizationService> Service;

  Texts() {
    App.Start();
    std::string lines;
    for (int32_t i = 0; i < _keys; ++i) {
      lines += KeyOf(i) + "|Win {0} battles of {1} in the arena of week " + std::to_string(i) + "\\nand get a crate.\n";
    }
    Table.Bring("1", lines);
  }
  void MakeService() {
    Quib::LocInternalImpl::Managers managers{Table};
    Service = Engine::MakeOwned<Quib::LocalizationService>(Engine::MakeOwned<Quib::LocInternalImpl>(managers));
    while (!Service->Ready()) App.Frame();
  }
};

void LocalizationUntilReady(benchmark::State& state) {
  Texts texts;
  for (auto _ : state) texts.MakeService();
  if (texts.Service->Localize(KeyOf(_keys - 1)).size() < 60) state.SkipWithError("A text is missing.");
}
BENCHMARK(LocalizationUntilReady)->Unit(benchmark::kMillisecond)->UseRealTime();

void ReadingTheSameFile(benchmark::State& state) {
  Texts texts;
  for (auto _ : state) benchmark::DoNotOptimize(Engine::Files::ReadText(texts.Table.GetLocalizationFile()));
}
BENCHMARK(ReadingTheSameFile)->Unit(benchmark::kMillisecond)->UseRealTime();

void LookUp(benchmark::State& state) {
  Texts texts;
  texts.MakeService();
  std::vector<std::string> keys;
  for (int32_t i = 0; i < 1024; ++i) keys.push_back(KeyOf(i * 7919 % _keys));
  size_t next = 0;
  for (auto _ : state) benchmark::DoNotOptimize(texts.Service->GetLocalizedString(keys[++next % keys.size()]));
}
BENCHMARK(LookUp);

}  // namespace
