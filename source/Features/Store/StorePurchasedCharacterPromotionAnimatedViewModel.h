#pragma once

namespace Quib {

// Shows the promotion of a character that the player has bought.
class StorePurchasedCharacterPromotionAnimatedViewModel {
 public:
  struct StartPromotionAnimationMessage {};
  struct FinishPromotionAnimationMessage {};
};

}  // namespace Quib
