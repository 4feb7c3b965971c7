#pragma once

#include <memory>
#include <string>

#include "engine/core/Callback.h"

namespace Quib {

class GIItemDropEntity;
class GIModel;
class PlayerItemDropAsync;
class RewardDrop;
class RewardInfoItem;
struct RewardInfoPromotion;

// A reward that stays hidden until its screen reveals it.
class HiddenReward : public Engine::Object {
 public:
  bool IsRevealed = false;
  Engine::Event<> OnReveal;
  void Reveal();
};

// What there is to see of a reward, whichever record tells of it: an item, a promotion, or a group of items with a
// picture and a text. Equal ones look the same.
struct ShownReward {
  std::shared_ptr<GIModel> Item;  // none: the other two, or nothing that the game knows
  int32_t Min = 0, Max = 0;
  bool IsSpecial = false;
  bool IsChance = false;                              // he may as well get none
  bool IgnoreQuantityCap = true;                      // given beyond what a player may hold of it
  std::shared_ptr<PlayerItemDropAsync> PlayerGadget;  // one that is made for him; none: any gadget of its kind
  std::shared_ptr<RewardInfoPromotion> Promotion;
  bool IsGroup = false;
  std::string GroupIcon, GroupText;  // the id of a picture, the key of a text
  bool IsStash = false;              // it goes to the tower's stash first
  Engine::Ref<HiddenReward> Hidden;  // none: seen at once

  static ShownReward Of(const GIItemDropEntity& drop);
  static ShownReward Of(const RewardDrop& drop);
  static ShownReward Of(const RewardInfoItem& entry);
  bool operator==(const ShownReward&) const = default;
};

}  // namespace Quib
