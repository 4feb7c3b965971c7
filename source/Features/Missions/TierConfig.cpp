#include "source/Features/Missions/TierConfig.h"

namespace Quib {

int32_t TierConfig::GetTier(int64_t collectionPower) const {
  int32_t reached = 1;
  for (const auto& [tier, threshold] : TiersLevelCurve) {
    if (threshold >= collectionPower) break;
    reached = tier;
  }
  return reached;
}

void TierConfig::UpdateHighestCollectionPower(int64_t collectionPower) {
  HighestCollectionPower = collectionPower;
  CurrentTier = GetTier(collectionPower);
}

}  // namespace Quib
