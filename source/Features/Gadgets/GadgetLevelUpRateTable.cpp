#include "source/Features/Gadgets/GadgetLevelUpRateTable.h"

#include <algorithm>

#include "engine/assets/Resources.h"

namespace Quib {

DESCRIBE(LevelUpRate, void, MinThreshold, MaxThreshold, NoMaxValue, Rate);
DESCRIBE(LevelUpRateTable, void, MinNumberOfIntervals, MaxNumberOfIntervals, NoMaxValue, RateTable);
DESCRIBE(GadgetLevelUpRateTable, Engine::DataAsset, _levelUpRateTables);

const std::vector<LevelUpRate>* GadgetLevelUpRateTable::GetLevelUpRateTable(int32_t intervals) {
  const auto asset = Engine::Resources::Load<GadgetLevelUpRateTable>("data/GadgetLevelUpRateTable");
  if (!asset) return nullptr;
  const auto table = std::ranges::find_if(asset->_levelUpRateTables, [&](const LevelUpRateTable& entry) {
    return entry.MinNumberOfIntervals <= intervals && (entry.NoMaxValue || intervals < entry.MaxNumberOfIntervals);
  });
  return table == asset->_levelUpRateTables.end() ? nullptr : &table->RateTable;
}

}  // namespace Quib
