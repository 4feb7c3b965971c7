#pragma once

#include "protocol/level_curves.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

// A number for each level of the player, such as how much energy the player can hold.
class GILevelCurve : public CatalogueItem<Client::TLevelCurve, GameItemType::LevelCurve> {
 public:
  int16_t MaxLevel() const { return Data().MaxLevel; }
  int32_t LevelCurve(int32_t level) const {  // 0: it has none for this level
    auto entry = Data().LevelCurveEntries.find(level);
    return entry == Data().LevelCurveEntries.end() ? 0 : int32_t(entry->second.Value);
  }
};

}  // namespace Quib
