#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Type.h"

namespace Quib {

namespace Client {
struct TRewardItem;
}
class GICharacter;
class GIGadgetDrop;
class GIGadgetRarity;
class GIGadgetSet;
class PlayerItemDropAsync;
class PromotionDataProvider;
class RewardDrop;

ENUM(RewardInfoChanceType, Guaranteed = 0, OneGuaranteed = 1, Possible = 2, Jackpot = 3);

// A character's promotion as an entry, or one level of several characters' promotions.
struct RewardInfoPromotion {
  int32_t Level = 0;
  bool IsGroup = false;
  double Chance = 0;
  std::shared_ptr<GICharacter> Character;
  bool operator==(const RewardInfoPromotion&) const = default;

  bool IsSpecial() const { return Level == 7; }
  std::string GetTitle() const;
  std::string GetDescription(const PromotionDataProvider& promotions) const;
};

// An entry of a reward's table: an item, or a kind of items with an icon and a description.
class RewardInfoItem : public Engine::Object {
 public:
  std::string Icon, DescriptionKey;
  bool IsGroup = false;
  std::shared_ptr<Quib::RewardInfoPromotion> RewardInfoPromotion;  // none: the entry isn't a promotion
  std::shared_ptr<RewardDrop> Drop;  // always there; that of a promotion or a group may name no item
  int32_t Weight = 0;

  RewardInfoItem(const Client::TRewardItem& record, bool overrideMin);  // overrideMin: the entry may also bring none
  RewardInfoItem(std::string icon, std::string descriptionKey, bool isGroup, std::shared_ptr<RewardDrop> drop,
                 int32_t weight, std::shared_ptr<Quib::RewardInfoPromotion> promotion);
  RewardInfoItem(const RewardInfoItem& item);  // copies the drop, too
};

struct RewardInfoChance {
  int32_t Min = 0, Max = 0;
  double Chance = 0;  // as the server has sent it
  std::shared_ptr<RewardInfoItem> Item;
};
struct RewardInfoChanceGroup {
  RewardInfoChanceType GroupType = RewardInfoChanceType::Guaranteed;
  std::vector<std::shared_ptr<RewardInfoChance>> Odds;
};

// All that a crate, a wheel, a stage or a product can give. A copy shares the entries.
class RewardInfoList : public Engine::Object {
 public:
  using Items = std::vector<std::shared_ptr<RewardInfoItem>>;
  // Returns the first entry with that item; null if there is none, or if the id is empty. So it doesn't find entries
  // without an item, such as kinds of items.
  static std::shared_ptr<RewardInfoItem> Find(const Items& items, const std::string& gameItemId);

  std::string Id;  // the requested id; for a requested hash, the id that the server has sent
  std::string RewardId;
  int32_t Hash = 0;  // TextHash of the id
  Items Possible;
  RewardInfoChanceGroup PossibleOdds;
  Items Guaranteed;
  RewardInfoChanceGroup GuaranteedOdds;
  Items Jackpot;
  RewardInfoChanceGroup JackpotOdds;
  std::vector<Items> OneGuaranteed;  // each list brings exactly one of its items
  std::vector<RewardInfoChanceGroup> OneGuaranteedOdds;

  RewardInfoList() = default;
  RewardInfoList(std::string id, std::string rewardId);
  bool IsItemInReward(const std::string& gameItemId) const;  // leaves out the jackpot
  void GetAllRewards(Items& allRewards) const;               // replaces the list's content; leaves out the jackpot
};

// A gadget in a reward's popup.
struct RewardInfoGadget {
  std::string GadgetName;
  int32_t OwnedAmount = 0;
  std::shared_ptr<GIGadgetDrop> GadgetDrop;
  std::shared_ptr<GIGadgetRarity> GadgetRarity;
  std::shared_ptr<GIGadgetSet> GadgetSet;
  std::shared_ptr<Quib::PlayerItemDropAsync> PlayerItemDropAsync;  // the player's own gadget; none: any of its kind

  static std::shared_ptr<RewardInfoGadget> Of(std::shared_ptr<GIGadgetDrop> drop,
                                              std::shared_ptr<Quib::PlayerItemDropAsync> gadget);
};

}  // namespace Quib
