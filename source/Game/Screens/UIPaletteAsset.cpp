#include "source/Game/Screens/UIPaletteAsset.h"

namespace Quib {

DESCRIBE(UIPaletteAsset, Engine::DataAsset, MainImage, SecondaryImage, TitleRampTexture, BGTexture, OtherImages,
         Colors);

}  // namespace Quib
