#pragma once

#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Features/BattleView/Stage/CharacterNumbers.h"

namespace Quib {

// The height of the status bar above a fighter's feet, in the units of the scene: The<LifeBarPositionData>().
class LifeBarPositionData : public CharacterNumbers {
 public:
  LifeBarPositionData() : CharacterNumbers(AssetBundlePaths::LIFE_BAR_POSITIONS_FILE_BUNDLE_PATH, 1.5f, "positions") {}
};

}  // namespace Quib
