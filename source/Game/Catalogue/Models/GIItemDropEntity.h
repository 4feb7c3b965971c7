#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Object.h"

namespace Quib {

namespace Client {
struct TItemDrop;
}

// What a player is given by a crate, a battle, a claim or a purchase.
class GIItemDropEntity : public Engine::Object {
 public:
  int32_t HashId = 0;  // TextHash of the item's id
  std::string ItemId;
  int32_t Amount = 0;
  bool IsSpecialDrop = false;
  bool IgnoreQuantityCap = false;  // may exceed the player's cap
  int32_t BaseValueOverride = 0;
  bool OverridesBaseValue = false;  // screens show that base value instead of calculating one
  bool FromStore = false;

  GIItemDropEntity() = default;
  GIItemDropEntity(std::string itemId, int32_t amount, bool isSpecial = false, bool ignoreQuantityCap = false);
  explicit GIItemDropEntity(const Client::TItemDrop& drop);
  GIItemDropEntity(const GIItemDropEntity& drop)  // copies the gift, but not how screens show it
      : GIItemDropEntity(drop.ItemId, drop.Amount, drop.IsSpecialDrop, drop.IgnoreQuantityCap) {}
  void SetBaseValue(int32_t baseValue);
  std::string ToString() const;  // for logs

  using List = std::vector<std::shared_ptr<GIItemDropEntity>>;
  static List Parse(const std::vector<Client::TItemDrop>& itemDrops);  // a drop for each record
  // Returns one drop for each item, in the order in which the items first appear. Skips drops without an item's id.
  static List ConvertListFromTItemDrop(const std::vector<Client::TItemDrop>& itemDrops);
};

}  // namespace Quib
