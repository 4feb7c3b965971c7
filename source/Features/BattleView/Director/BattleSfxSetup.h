#pragma once

#include "engine/assets/DataAsset.h"

namespace Quib {

// Where the sounds of a battle lie: object templates, one of them for each character by its name.
class BattleSfxSetup : public Engine::DataAsset {
 public:
  std::string CommonSfxAssetPath = "Assets/data/sfx/DoctorSFXBattle.template";  // left out in the first tutorial
  std::string CommonInitialSfxAssetPath = "Assets/data/sfx/DoctorSFXBattleInitialContent.template";
  std::string SfxAssetPathFormat = "Assets/data/sfx/{0}_sfx.template";
  DESCRIBED(BattleSfxSetup)
};

}  // namespace Quib
