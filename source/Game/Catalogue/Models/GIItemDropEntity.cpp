#include "source/Game/Catalogue/Models/GIItemDropEntity.h"

#include "engine/core/Any.h"
#include "protocol/item_drops.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/Util/TextHash.h"

namespace Quib {

GIItemDropEntity::GIItemDropEntity(std::string itemId, int32_t amount, bool isSpecial, bool ignoreQuantityCap)
    : HashId(TextHash(itemId)),
      ItemId(std::move(itemId)),
      Amount(amount),
      IsSpecialDrop(isSpecial),
      IgnoreQuantityCap(ignoreQuantityCap) {}

GIItemDropEntity::GIItemDropEntity(const Client::TItemDrop& drop)
    : GIItemDropEntity(drop.ItemId, drop.Amount, drop.IsSpecial, drop.IgnoreQuantityCap) {}

void GIItemDropEntity::SetBaseValue(int32_t baseValue) {
  OverridesBaseValue = true;
  BaseValueOverride = baseValue;
}

std::string GIItemDropEntity::ToString() const {
  return StringUtils::TryFormat("{0}: HashId = {1} | ItemId = {2} | Amount = {3} | IsSpecialDrop = {4}",
                                Engine::TypeName(typeid(*this)), HashId, ItemId, Amount, IsSpecialDrop);
}

GIItemDropEntity::List GIItemDropEntity::Parse(const std::vector<Client::TItemDrop>& itemDrops) {
  List drops;
  for (const Client::TItemDrop& drop : itemDrops) drops.push_back(std::make_shared<GIItemDropEntity>(drop));
  return drops;
}

GIItemDropEntity::List GIItemDropEntity::ConvertListFromTItemDrop(const std::vector<Client::TItemDrop>& itemDrops) {
  Engine::OrderedMap<std::string, std::shared_ptr<GIItemDropEntity>> byItem;
  for (const Client::TItemDrop& drop : itemDrops) {
    if (drop.ItemId.empty()) continue;
    auto& sum = byItem[drop.ItemId];
    if (sum) {
      sum->Amount += drop.Amount;
    } else {
      sum = std::make_shared<GIItemDropEntity>(drop);
    }
  }
  List drops;
  for (const auto& [_, drop] : byItem) drops.push_back(drop);
  return drops;
}

}  // namespace Quib
