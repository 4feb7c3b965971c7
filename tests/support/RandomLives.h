#pragma once

#include <gtest/gtest.h>

#include <cstdlib>
#include <functional>
#include <string>

namespace Quib {

// Calls `live` with one seed after another until one fails. Failures contain the seed.
//   LIFE=7 ./test WarTest        # only seed 7
//   ./test --long WarTest        # LONG_RUNS=1: many seeds; with LIFE=7 starting there
inline void ForEachLife(uint32_t usual, uint32_t many, const std::function<void(uint32_t seed)>& live,
                        uint32_t first = 1) {
  if (const char* only = std::getenv("LIFE")) first = uint32_t(std::stoi(only)), usual = 1;
  const uint32_t end = first + (std::getenv("LONG_RUNS") ? many : usual);
  for (uint32_t seed = first; seed < end && !testing::Test::HasFailure(); ++seed) {
    SCOPED_TRACE("LIFE=" + std::to_string(seed));
    live(seed);
  }
}

}  // namespace Quib
