#pragma once

#include "source/Game/Catalogue/AssetFacade.h"

namespace Quib {

class GIModel;

// What a view model publishes for a RewardIconBinding where it wants another icon than the usual one.
struct RewardIconContext {
  std::shared_ptr<GIModel> Reward;
  AssetFacade::EIconType IconType = AssetFacade::EIconType::Regular;
};

}  // namespace Quib
