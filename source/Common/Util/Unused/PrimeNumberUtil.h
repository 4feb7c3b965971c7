#pragma once

#include <cstdint>
#include <vector>

namespace Quib {

// Uses primes as flags: the product of several primes shows which ones they were.
struct PrimeNumberUtil {
  static int32_t ApproximateNthPrime(int32_t nn);  // never below the real one
  static std::vector<bool> SieveOfEratosthenes(int32_t limit);
  static std::vector<uint32_t> GeneratePrimeNumbers(int32_t n);  // the first n
};

}  // namespace Quib
