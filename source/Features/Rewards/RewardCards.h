#pragma once

#include <memory>

#include "source/Common/Bindings/AnimatedCollectionContext.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"

namespace Quib {

// Rewards whose cards appear one by one. Bind them as `Rewards` above a copy of reward_cards.template. A tap beside the
// cards, a RewardScreenBackgroundClickMessage, shows the rest without pauses. OnRevealItem is raised for each card, and
// OnFinishAllAnimations once all are shown.
struct RewardCards {
  static constexpr float Interval = 0.5f;  // seconds before each card, and after the last one
  static std::shared_ptr<AnimatedCollectionContext> Of(const GIItemDropEntity::List& drops);
};

}  // namespace Quib
