#include "source/Battle/Model/CharacterStarsData.h"

#include <algorithm>

namespace Quib::Battle {

std::string CharacterStarsData::RankDescription() const {
  std::string text = std::to_string(Stars);
  return Fragments < 1 ? text : text + "." + std::to_string(Fragments);
}

// With three stars, for example, a fighter has to climb three ranks to the next star. Only the seventh star, the last
// one, has eight ranks instead of seven.
CharacterStarsData RankStarFragmentsConfig::GetStarsByRank(int32_t rank, int32_t promotion) {
  if (rank < 1 || rank > 29) return CharacterStarsData::Zero;
  int32_t stars = 1, first = 1;
  while (stars < 7 && rank >= first + stars) first += stars++;
  return {.Stars = stars, .Fragments = rank - first, .BuffingStars = std::min(stars, promotion)};
}

}  // namespace Quib::Battle
