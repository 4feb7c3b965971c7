#pragma once

#include "engine/assets/DataAsset.h"
#include "source/Game/Catalogue/Models/EGachaBehavior.h"
#include "source/Game/Catalogue/Models/GameItemEnumerations.h"

namespace Quib {

// What flies out of a wheel's slot.
struct WedgeRewardConfig : Engine::Object {
  int32_t NumberOfVfx = 0;
  float IntervalTime = 0.2f;  // seconds
  DESCRIBED(WedgeRewardConfig)
};

// How a prize is celebrated.
struct WedgeDropFeedbackConfig : Engine::DataAsset {
  GameItemType Type = GameItemType::Unknown;  // the prizes for which it counts
  std::string DropRewardState;                // of the interface; "": none
  std::string StingToPlay;                    // a group of sounds; "": none
  Quib::WedgeRewardConfig WedgeRewardConfig;
  std::vector<EGachaBehavior> GachaBehavior;
  DESCRIBED(WedgeDropFeedbackConfig)
};

}  // namespace Quib
