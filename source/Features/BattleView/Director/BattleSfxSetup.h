#pragma once

#include "engine/assets/DataAsset.h"

namespace Quib {

// The paths of the object templates with a battle's sounds: common ones, and one for each character by its name.
class BattleSfxSetup : public Engine::DataAsset {
 public:
  std::string CommonSfxAssetPath = "Assets/data/sfx/DoctorSFXBattle.template";  // left out in the first tutorial
  std::string CommonInitialSfxAssetPath = "Assets/data/sfx/DoctorSFXBattleInitialContent.template";
  std::string SfxAssetPathFormat = "Assets/data/sfx/{0}_sfx.template";
  DESCRIBED(BattleSfxSetup)
};

}  // namespace Quib
