#pragma once

#include "source/Game/Catalogue/AssetFacade.h"

namespace Quib {

class GIModel;

// A view model publishes this for a RewardIconBinding if it needs another icon than the usual one.
struct RewardIconContext {
  std::shared_ptr<GIModel> Reward;
  AssetFacade::EIconType IconType = AssetFacade::EIconType::Regular;
};

}  // namespace Quib
