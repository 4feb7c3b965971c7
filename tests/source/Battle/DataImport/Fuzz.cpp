// The functions that the fuzzer calls; see fuzz.sh.

#include <cstdio>
#include <cstdlib>
#include <cstring>

#include "tests/source/Battle/DataImport/DamagedData.h"

extern "C" __attribute__((weak)) size_t LLVMFuzzerMutate(uint8_t* data, size_t size, size_t maxSize);

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  const std::string fault = DamagedData::FindFault({reinterpret_cast<const char*>(data), size});
  if (fault.empty()) return 0;
  std::fprintf(stderr, "%s\n", fault.c_str());
  std::abort();
}

// Makes mostly changes that keep the JSON valid, because randomly changed bytes rarely get past its parser.
extern "C" size_t LLVMFuzzerCustomMutator(uint8_t* data, size_t size, size_t maxSize, unsigned seed) {
  std::string text(reinterpret_cast<char*>(data), size);
  if (seed % 16 == 0) {
    const size_t start = std::min(text.find('\n') + 1, size);
    return start + LLVMFuzzerMutate(data + start, size - start, maxSize - start);
  }
  for (unsigned left = 1 + seed / 16 % 3; left > 0; --left) text = DamagedData::Damage(text, seed + left);
  if (text.size() > maxSize) return size;
  std::memcpy(data, text.data(), text.size());
  return text.size();
}
