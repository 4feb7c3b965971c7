#pragma once

#include "engine/assets/DataAsset.h"

namespace Quib {

// The sounds of a battle: object templates, with one for each character by his name.
class BattleSfxSetup : public Engine::DataAsset {
 public:
  std::string CommonSfxAssetPath = "Assets/data/sfx/DoctorSFXBattle.template";  // not in the first tutorial
  std::string CommonInitialSfxAssetPath = "Assets/data/sfx/DoctorSFXBattleInitialContent.template";
  std::string SfxAssetPathFormat = "Assets/data/sfx/{0}_sfx.template";
  DESCRIBED(BattleSfxSetup)
};

}  // namespace Quib
