#pragma once

#include <cstdint>
#include <map>

namespace Quib {

// The stronger the player's characters are together, the higher the tier of his rewards.
class TierConfig {
 public:
  std::map<int32_t, int64_t> TiersLevelCurve;  // above which strength each tier begins; from tier 1 on
  int64_t HighestCollectionPower = 0;          // that the player has ever had
  int32_t CurrentTier = 1;

  int32_t GetTier(int64_t collectionPower) const;
  void UpdateHighestCollectionPower(int64_t collectionPower);
};

}  // namespace Quib
