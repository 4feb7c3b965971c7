#pragma once

#include "engine/assets/DataAsset.h"
#include "source/Game/Catalogue/Models/EGachaBehavior.h"
#include "source/Game/Catalogue/Models/GameItemEnumerations.h"

namespace Quib {

// The effects that fly out of the winning slot.
struct WedgeRewardConfig : Engine::Object {
  int32_t NumberOfVfx = 0;
  float IntervalTime = 0.2f;  // seconds
  DESCRIBED(WedgeRewardConfig)
};

// How the prizes of one type are presented.
struct WedgeDropFeedbackConfig : Engine::DataAsset {
  GameItemType Type = GameItemType::Unknown;  // the prizes to which this applies
  std::string DropRewardState;                // the UI state that shows the prize; empty: none
  std::string StingToPlay;                    // a group of sounds; "": none
  Quib::WedgeRewardConfig WedgeRewardConfig;
  std::vector<EGachaBehavior> GachaBehavior;
  DESCRIBED(WedgeDropFeedbackConfig)
};

}  // namespace Quib
