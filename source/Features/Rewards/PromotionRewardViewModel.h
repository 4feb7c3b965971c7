#pragma once

namespace Quib {

// Shows the promotion of a character among the rewards.
class PromotionRewardViewModel {
 public:
  struct StartPromotionAnimationMessage {};
  struct FinishPromotionAnimationMessage {};
};

}  // namespace Quib
