#pragma once

#include "source/Game/Screens/UIPaletteBinding.h"

namespace Quib {

class MeshImage;

// The badge of a player's league: also a ribbon in two of its colours.
class PlayerProfileLeagueBadgePaletteBinding : public UIPaletteBinding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<MeshImage> _leagueRibbonMaterial;
  int32_t _ribbonColor1Index = 0, _ribbonColor2Index = 0;
  DESCRIBED(PlayerProfileLeagueBadgePaletteBinding)
};

}  // namespace Quib
