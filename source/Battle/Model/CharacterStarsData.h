#pragma once

#include <cstdint>
#include <string>

namespace Quib::Battle {

// A rank as players see it: stars, and fragments of the next one.
struct CharacterStarsData {
  int32_t Stars = 0, Fragments = 0;
  int32_t BuffingStars = 0;  // the part of the promotion that counts, at most Stars
  int32_t OwnedStars = 0;    // the highest promotion

  static const CharacterStarsData Zero;
  std::string RankDescription() const;  // "4.2", "4"
  bool operator==(const CharacterStarsData&) const = default;
};
inline constexpr CharacterStarsData CharacterStarsData::Zero{};

struct RankStarFragmentsConfig {
  static CharacterStarsData GetStarsByRank(int32_t rank, int32_t promotion = 0);  // 1 to 29, else Zero
};

}  // namespace Quib::Battle
