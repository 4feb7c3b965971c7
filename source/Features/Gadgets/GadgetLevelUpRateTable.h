#pragma once

#include <vector>

#include "engine/assets/DataAsset.h"

namespace Quib {

ENUM(ELevelUpRollRate, Great = 0, Amazing = 1, Perfect = 2, NoLabel = 3);

// What a rise of the primary stat is called, if it takes so many of the steps that it could have taken.
struct LevelUpRate {
  int32_t MinThreshold = 0, MaxThreshold = 0;  // up to it, not with it
  bool NoMaxValue = false;
  ELevelUpRollRate Rate = ELevelUpRollRate::NoLabel;
  RECORD(LevelUpRate)
};

struct LevelUpRateTable {
  int32_t MinNumberOfIntervals = 0, MaxNumberOfIntervals = 0;  // up to it, not with it
  bool NoMaxValue = false;
  std::vector<LevelUpRate> RateTable;
  RECORD(LevelUpRateTable)
};

// How the luck of a gadget's level-up is told: by how many steps there were for its primary stat.
class GadgetLevelUpRateTable : public Engine::DataAsset {
 public:
  static const std::vector<LevelUpRate>* GetLevelUpRateTable(int32_t intervals);  // null: it isn't told

 private:
  std::vector<LevelUpRateTable> _levelUpRateTables;
  DESCRIBED(GadgetLevelUpRateTable)
};

}  // namespace Quib
