#include "client/SortedMap.h"

#include <numeric>

namespace Quib::Client {

std::vector<uint32_t> LastOfEachKey(const void* entries, size_t count,
                                    bool (*isBefore)(const void* entries, uint32_t a, uint32_t b)) {
  std::vector<uint32_t> places(count);
  std::iota(places.begin(), places.end(), 0);
  std::sort(places.begin(), places.end(), [&](uint32_t a, uint32_t b) {
    return isBefore(entries, a, b) || (a > b && !isBefore(entries, b, a));  // of equal ones, the last comes first
  });
  auto isSame = [&](uint32_t a, uint32_t b) { return !isBefore(entries, a, b); };
  places.erase(std::unique(places.begin(), places.end(), isSame), places.end());
  return places;
}

}  // namespace Quib::Client
