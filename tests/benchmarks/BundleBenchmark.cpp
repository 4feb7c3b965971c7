// Checking and opening a bundle of 50 MB, compared with reading the same file and computing its CRC-32. Goal: at most
// 1.3 times as long.

#include <benchmark/benchmark.h>
#include <fcntl.h>
#include <unistd.h>

#include "engine/assets/Bundle.h"
#include "engine/core/Math.h"
#include "engine/files/Files.h"
#include "tests/support/TestFolder.h"

namespace {

constexpr size_t _size = 50'000'000;

struct BigBundle {
  TestFolder Folder;
  std::string Path = Folder.Path + "/bundle";
  uint32_t Crc = 0;
  BigBundle() {
    std::string asset(_size / 50, 'x');
    std::vector<std::string> assets;
    for (int i = 0; i < 50; ++i) {
      asset[0] = char('0' + i);
      assets.push_back(Folder.Write("a" + std::to_string(i) + ".bytes", asset));
    }
    Engine::Bundle::Pack(Path, assets);
    Engine::Bytes bytes = Engine::Files::ReadBytes(Path);
    Crc = Engine::Crc32(bytes.data(), bytes.size());
  }
};

void CheckAndOpenABundle(benchmark::State& state) {
  BigBundle big;
  for (auto _ : state) {
    auto bundle = Engine::Bundle::Open(big.Path, big.Crc);
    if (!bundle) return state.SkipWithError("The bundle can't be opened.");
    bundle->Unload(true);
  }
}
BENCHMARK(CheckAndOpenABundle)->Unit(benchmark::kMillisecond);

void ReadAFileAndItsCheckSum(benchmark::State& state) {
  BigBundle big;
  for (auto _ : state) {
    int file = open(big.Path.c_str(), O_RDONLY);
    auto size = size_t(lseek(file, 0, SEEK_END));
    std::unique_ptr<char[]> bytes(new char[size]);
    if (pread(file, bytes.get(), size, 0) != ssize_t(size)) return state.SkipWithError("The file can't be read.");
    close(file);
    if (Engine::Crc32(bytes.get(), size) != big.Crc) return state.SkipWithError("The check sum differs.");
  }
}
BENCHMARK(ReadAFileAndItsCheckSum)->Unit(benchmark::kMillisecond);

}  // namespace
