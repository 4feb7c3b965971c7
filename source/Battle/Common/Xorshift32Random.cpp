#include "source/Battle/Common/Xorshift32Random.h"

#include <cstdio>

namespace Quib::Battle {

int32_t Xorshift32Random::ReplaceNegative(int32_t maxValue) {
  std::printf("maxValue must be greater or equal to zero (currently %d). maxValue will be set to 1\n", maxValue);
  return 1;
}

int32_t Xorshift32Random::ReplaceEmptyRange(int32_t minValue, int32_t maxValue) {
  int32_t next = int32_t(uint32_t(minValue) + 1);
  std::printf("maxValue (%d) must be greater than minValue (%d). maxValue will be set to %d\n", maxValue, minValue,
              next);
  return next;
}

}  // namespace Quib::Battle
