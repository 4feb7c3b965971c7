#pragma once

#include "engine/core/Callback.h"
#include "source/Features/Rewards/RewardInfoList.h"

namespace Quib {

class GIItemDropEntity;
class GIModel;

// A reward that stays hidden until its screen reveals it.
class HiddenReward : public Engine::Object {
 public:
  bool IsRevealed = false;
  Engine::Event<> OnReveal;
  void Reveal();
};

// What the player can see of a reward, whichever record describes it: an item, a character's promotion, or a group of
// items with a picture and a text. Equal ones look the same.
struct ShownReward {
  std::shared_ptr<GIModel> Item;  // none: the reward isn't an item, or the catalogue doesn't know it
  int32_t Min = 0, Max = 0;
  bool IsSpecial = false;
  bool IsChance = false;                                           // the player may get none
  bool IgnoreQuantityCap = true;                                   // given even if the player's stock is full
  std::shared_ptr<Quib::PlayerItemDropAsync> PlayerItemDropAsync;  // the gadget that the server creates for the player
  std::optional<RewardInfoPromotion> Promotion;
  bool IsGroup = false;
  std::string GroupIcon, GroupText;  // the id of a picture, the key of a text
  bool IsStash = false;              // the tower keeps the reward until the player leaves it
  Engine::Ref<HiddenReward> Hidden;  // none: the reward is visible at once

  static ShownReward Of(const std::shared_ptr<GIItemDropEntity>& drop);
  static ShownReward Of(const std::shared_ptr<RewardDrop>& drop);
  static ShownReward Of(const RewardInfoItem& entry);
  bool operator==(const ShownReward&) const = default;
};

}  // namespace Quib
