#include "engine/core/SubtractiveRandom.h"

#include <cstdlib>

#include "engine/core/Error.h"

namespace Engine {

// Calculates with unsigned numbers, since the difference may overflow.
static int32_t Subtract(int32_t a, int32_t b) {
  int32_t difference = int32_t(uint32_t(a) - uint32_t(b));
  return difference < 0 ? int32_t(uint32_t(difference) + uint32_t(INT32_MAX)) : difference;
}

SubtractiveRandom::SubtractiveRandom(int32_t seed) {
  int32_t last = 161803398 - (seed == INT32_MIN ? INT32_MAX : std::abs(seed));
  int32_t next = 1;
  _seeds[55] = last;
  for (int32_t i = 1; i < 55; ++i) {
    int32_t place = 21 * i % 55;
    _seeds[place] = next;
    next = Subtract(last, next);
    last = _seeds[place];
  }
  for (int32_t round = 0; round < 4; ++round) {
    for (int32_t i = 1; i < 56; ++i) _seeds[i] = Subtract(_seeds[i], _seeds[1 + (i + 30) % 55]);
  }
}

int32_t SubtractiveRandom::Next() {
  if (++_next >= 56) _next = 1;
  if (++_other >= 56) _other = 1;
  int32_t result = int32_t(uint32_t(_seeds[_next]) - uint32_t(_seeds[_other]));
  if (result == INT32_MAX) --result;
  if (result < 0) result = int32_t(uint32_t(result) + uint32_t(INT32_MAX));
  return _seeds[_next] = result;
}

// Multiplies by the reciprocal instead of dividing: the result differs in the last bit.
double SubtractiveRandom::NextDouble() { return Next() * 4.656612875245797e-10; }

int32_t SubtractiveRandom::Next(int32_t maxValue) {
  if (maxValue < 0) throw OutOfRangeError("There is no number in this range.", "maxValue");
  return int32_t(NextDouble() * maxValue);
}

int32_t SubtractiveRandom::Next(int32_t minValue, int32_t maxValue) {
  if (minValue > maxValue) throw OutOfRangeError("The minimum is greater than the maximum.", "minValue");
  int64_t range = int64_t(maxValue) - minValue;
  double share = range <= INT32_MAX ? NextDouble() : NextOfLargeRange();
  return int32_t(int64_t(share * double(range)) + minValue);
}

double SubtractiveRandom::NextOfLargeRange() {
  int32_t result = Next();
  if (Next() % 2 == 0) result = -result;
  return (result + 2147483646.0) / 4294967293.0;
}

}  // namespace Engine
