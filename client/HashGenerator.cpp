#include "client/HashGenerator.h"

namespace Quib::Client {

static int32_t Fold(uint64_t sum) { return int32_t(uint32_t(sum) ^ uint32_t(sum >> 32)); }

int32_t HashGenerator::ComputeHashFrom(std::span<const Engine::Any> objects) {
  int64_t sum = 0;
  for (size_t i = 0; i < objects.size(); ++i) {
    sum += objects[i].IsNone() ? int64_t(i) : int64_t(Fold(objects[i].Hash())) * int64_t(2 * i + 1);
  }
  return Fold(uint64_t(sum));
}

}  // namespace Quib::Client
