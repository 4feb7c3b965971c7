#include "source/Features/Campaign/CampaignAssets.h"

namespace Quib {

DESCRIBE(CampaignAssets, Engine::DataAsset, Background, Cover, CoverMaterial, StripeColor);

}  // namespace Quib
