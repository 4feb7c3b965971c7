#include "source/Common/Util/Unused/PrimeNumberUtil.h"

#include <array>
#include <cmath>

namespace Quib {

int32_t PrimeNumberUtil::ApproximateNthPrime(int32_t nn) {
  static constexpr std::array<int32_t, 6> first{0, 2, 3, 5, 7, 11};
  if (nn <= 0) return 0;
  if (nn < int32_t(first.size())) return first[size_t(nn)];
  double n = nn;
  double logLog = std::log(std::log(n));
  return int32_t(n * std::log(n) + n * (nn >= 7022 ? logLog - 0.9385 : logLog));  // bounds of Dusart and of Rosser
}

std::vector<bool> PrimeNumberUtil::SieveOfEratosthenes(int32_t limit) {
  std::vector<bool> isPrime(size_t(limit) + 1, true);
  for (size_t i = 0; i < std::min<size_t>(2, isPrime.size()); ++i) isPrime[i] = false;
  for (size_t i = 2; i * i < isPrime.size(); ++i) {
    if (!isPrime[i]) continue;
    for (size_t multiple = i * i; multiple < isPrime.size(); multiple += i) isPrime[multiple] = false;
  }
  return isPrime;
}

std::vector<uint32_t> PrimeNumberUtil::GeneratePrimeNumbers(int32_t n) {
  std::vector<uint32_t> primes;
  std::vector<bool> isPrime = SieveOfEratosthenes(ApproximateNthPrime(n));
  for (size_t i = 0; i < isPrime.size() && int32_t(primes.size()) < n; ++i) {
    if (isPrime[i]) primes.push_back(uint32_t(i));
  }
  return primes;
}

}  // namespace Quib
