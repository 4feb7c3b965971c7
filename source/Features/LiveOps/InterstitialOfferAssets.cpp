#include "source/Features/LiveOps/InterstitialOfferAssets.h"

namespace Quib {

DESCRIBE(InterstitialOfferAssets, Engine::DataAsset, IconSprite, IconMaterial, BackgroundSprite, BackgroundMaterial);

}  // namespace Quib
