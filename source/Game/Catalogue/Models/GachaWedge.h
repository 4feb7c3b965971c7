#pragma once

#include <string>

#include "source/Game/Catalogue/Models/GameItemEnumerations.h"

namespace Quib {

ENUM(EGachaWedgeType, Common = 0, Jackpot = 1);

// A slot of a gacha wheel.
struct GachaWedge {
  Engine::OrderedMap<EAssetType, std::string> AssetsMap;
  EGachaWedgeType Type = EGachaWedgeType::Common;
};

}  // namespace Quib
