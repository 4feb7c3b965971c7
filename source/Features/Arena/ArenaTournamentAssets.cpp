#include "source/Features/Arena/ArenaTournamentAssets.h"

namespace Quib {

DESCRIBE(ArenaTournamentAssets, Engine::DataAsset, Cover, CoverColor, CoverGrayColor, CoverMaterial, RibbonColor,
         TotemMask, ArenaInfoBgColor);

}  // namespace Quib
