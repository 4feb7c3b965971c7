#pragma once

#include <vector>

#include "engine/assets/DataAsset.h"

namespace Quib {

ENUM(ELevelUpRollRate, Great = 0, Amazing = 1, Perfect = 2, NoLabel = 3);

// The name for a rise of the primary stat, by how many of the possible steps it has taken.
struct LevelUpRate {
  int32_t MinThreshold = 0, MaxThreshold = 0;  // the maximum is excluded
  bool NoMaxValue = false;
  ELevelUpRollRate Rate = ELevelUpRollRate::NoLabel;
  RECORD(LevelUpRate)
};

struct LevelUpRateTable {
  int32_t MinNumberOfIntervals = 0, MaxNumberOfIntervals = 0;  // the maximum is excluded
  bool NoMaxValue = false;
  std::vector<LevelUpRate> RateTable;
  RECORD(LevelUpRateTable)
};

// How lucky a gadget's level-up was. There is a table for each range of possible steps of the primary stat.
class GadgetLevelUpRateTable : public Engine::DataAsset {
 public:
  static const std::vector<LevelUpRate>* GetLevelUpRateTable(int32_t intervals);  // null: the luck isn't shown

 private:
  std::vector<LevelUpRateTable> _levelUpRateTables;
  DESCRIBED(GadgetLevelUpRateTable)
};

}  // namespace Quib
