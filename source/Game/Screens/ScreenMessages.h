#pragma once

#include <memory>
#include <string>
#include "engine/core/Type.h"

namespace Quib {

struct BgColorSet;
struct RegionSelectedMessage {  // the background takes the colours of the region
  NESTED_ENUM(EOrigin, CityBuilder, Collection, Gacha, Shop, Campaign)
  EOrigin Origin = EOrigin::CityBuilder;
  std::string RegionId;
  std::string TopEventBgColor, CenterEventBgColor, BottomEventBgColor;  // "#RRGGBB"
  std::shared_ptr<const BgColorSet> BackgroundColorSet;
  bool EnableDefaultBackground = false;
};
struct ScrollRectResetMessage {
  bool EnableScrollMovement = false, ResetScrollPosition = false;
};

}  // namespace Quib
