/*
 * Lets the base class handle the palette first, then copies two of its colours to the material of
 * the ribbon.
 */
#include "source/Game/Screens/Unused/PlayerProfileLeagueBadgePaletteBinding.h"

#include "source/Common/Components/MeshImage.h"
#include "source/Game/Screens/UIPaletteAsset.h"

namespace Quib {

DESCRIBE(PlayerProfileLeagueBadgePaletteBinding, UIPaletteBinding, _leagueRibbonMaterial, _ribbonColor1Index,
         _ribbonColor2Index);

void PlayerProfileLeagueBadgePaletteBinding::SetValue(const Engine::Any& value) {
  UIPaletteBinding::SetValue(value);
  const auto* palette = value.As<UIPaletteAsset>();
  if (!palette || !_leagueRibbonMaterial) return;
  const auto paint = [&](Engine::NameId property, int32_t index) {
    // An index outside the palette leaves its property unchanged: with four colours, -1 and 4 both
    // do. The two colours are checked separately, so one can be set without the other.
    if (index >= 0 && size_t(index) < palette->Colors.size())
      _leagueRibbonMaterial->OwnMaterial()->Set(property, palette->Colors[size_t(index)]);
  };
  paint("_Color1", _ribbonColor1Index);
  paint("_Color2", _ribbonColor2Index);
}

}  // namespace Quib
