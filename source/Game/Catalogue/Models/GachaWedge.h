#pragma once

#include "source/Game/Catalogue/Models/AssetMap.h"

namespace Quib {

namespace Client {
struct TGachaWedge;
}

ENUM(EGachaWedgeType, Common = 0, Jackpot = 1);

// A slot of a gacha wheel.
struct GachaWedge {
  AssetMap AssetsMap;
  EGachaWedgeType Type = EGachaWedgeType::Common;

  GachaWedge() = default;
  explicit GachaWedge(const Client::TGachaWedge& record);
};

}  // namespace Quib
