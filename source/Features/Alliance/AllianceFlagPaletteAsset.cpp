#include "source/Features/Alliance/AllianceFlagPaletteAsset.h"

namespace Quib {

DESCRIBE(AllianceFlagPaletteAsset, Engine::DataAsset, RampRTexture, RampGTexture, RampBTexture, PaletteButtonTexture,
         Colors, IsDefaultPalette, PaletteAssetId);

}  // namespace Quib
