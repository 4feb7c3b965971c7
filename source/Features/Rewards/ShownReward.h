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

// What there is to see of a reward, whichever record tells of it: an item, a character's promotion, or a group of items
// with a picture and a text. Equal ones look the same.
struct ShownReward {
  std::shared_ptr<GIModel> Item;  // none: the reward is a look or a record, or nothing that the game knows
  int32_t Min = 0, Max = 0;
  bool IsSpecial = false;
  bool IsChance = false;                                           // the player may as well get none
  bool IgnoreQuantityCap = true;                                   // given beyond what a player may hold of it
  std::shared_ptr<Quib::PlayerItemDropAsync> PlayerItemDropAsync;  // the gadget that is made for him
  std::optional<RewardInfoPromotion> Promotion;
  bool IsGroup = false;
  std::string GroupIcon, GroupText;  // the id of a picture, the key of a text
  bool IsStash = false;              // the tower keeps it until he leaves
  Engine::Ref<HiddenReward> Hidden;  // none: seen at once

  static ShownReward Of(const std::shared_ptr<GIItemDropEntity>& drop);
  static ShownReward Of(const std::shared_ptr<RewardDrop>& drop);
  static ShownReward Of(const RewardInfoItem& entry);
  bool operator==(const ShownReward&) const = default;
};

}  // namespace Quib
