#pragma once

#include "engine/assets/DataAsset.h"

namespace Quib {

// The paths of a battle's sounds. They are object templates, one for each character, found by its name.
class BattleSfxSetup : public Engine::DataAsset {
 public:
  std::string CommonSfxAssetPath = "Assets/data/sfx/DoctorSFXBattle.template";  // left out in the first tutorial
  std::string CommonInitialSfxAssetPath = "Assets/data/sfx/DoctorSFXBattleInitialContent.template";
  std::string SfxAssetPathFormat = "Assets/data/sfx/{0}_sfx.template";
  DESCRIBED(BattleSfxSetup)
};

}  // namespace Quib
