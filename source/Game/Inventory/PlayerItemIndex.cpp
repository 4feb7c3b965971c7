#include "source/Game/Inventory/PlayerItemIndex.h"

#include <algorithm>

namespace Quib {

// False for crates and gadgets, which only the server's ids tell apart. The player has at most one of any other item,
// but its id may change: after a prediction, or because the server has assigned a new one.
static bool IsSingle(const PlayerItem& item) {
  return item.Type != EPlayerItemType::Crate && item.Type != EPlayerItemType::Gadget;
}
// Items of different types may have the same id in the catalogue, such as an energy and the player's alliance. They
// must not replace each other.
static bool AreOfOneKind(const PlayerItem& one, const PlayerItem& other) {
  constexpr auto predicted = EPlayerItemType::Unkown;
  return one.Type == other.Type || one.Type == predicted || other.Type == predicted;
}

// ---- Looking up

PlayerItemIndex::Item PlayerItemIndex::ById(std::string_view playerItemId) const {
  auto found = _byId.find(playerItemId);
  return found == _byId.end() ? nullptr : *found;
}

const PlayerItemIndex::Items& PlayerItemIndex::OfItem(std::string_view itemId) const {
  static const Items none;
  auto found = _byItemId.find(itemId);
  return found == _byItemId.end() ? none : found->second;
}

const PlayerItemIndex::Items& PlayerItemIndex::OfType(EPlayerItemType type) const {
  TypeList& list = _byType[size_t(type)];
  list.Settle();
  return list.All;
}

void PlayerItemIndex::TypeList::Settle() {
  if (Removed.empty()) return;
  std::ranges::sort(Removed);
  std::erase_if(All, [this](const Item& item) { return std::ranges::binary_search(Removed, item.get()); });
  Removed.clear();
}

PlayerItemIndex::Items PlayerItemIndex::All() const {
  Items all;
  all.reserve(_byId.size());
  for (TypeList& list : _byType) {
    list.Settle();
    all.insert(all.end(), list.All.begin(), list.All.end());
  }
  return all;
}

std::vector<std::string> PlayerItemIndex::LeftOutBy(const Items& all, std::set<EPlayerItemType> types) const {
  std::unordered_set<std::string_view> listed;
  for (const Item& item : all) {
    types.insert(item->Type);
    listed.insert(item->PlayerItemId);
    if (IsSingle(*item)) listed.insert(item->ItemId);
  }
  std::vector<std::string> leftOut;
  for (EPlayerItemType type : types) {
    for (const Item& held : OfType(type)) {
      const bool isListed = listed.contains(held->PlayerItemId) || (IsSingle(*held) && listed.contains(held->ItemId));
      if (!isListed && !held->IsTutorialItem && !held->IsUnlisted) leftOut.push_back(held->PlayerItemId);
    }
  }
  return leftOut;
}

// ---- Changing

void PlayerItemIndex::File(const Item& item) {
  _byId.insert(item);
  if (!item->ItemId.empty()) _byItemId[item->ItemId].push_back(item);
  TypeList& list = _byType[size_t(item->Type)];
  if (std::ranges::find(list.Removed, item.get()) != list.Removed.end()) list.Settle();  // the same item is added again
  list.All.push_back(item);
}

void PlayerItemIndex::TakeOut(const Item& item) {
  if (auto twins = _byItemId.find(item->ItemId); twins != _byItemId.end()) {
    std::erase(twins->second, item);
    if (twins->second.empty()) _byItemId.erase(twins);
  }
  _byType[size_t(item->Type)].Removed.push_back(item.get());
  _byId.erase(item);
}

PlayerItemIndex::Item PlayerItemIndex::Merge(const Item& newer) {
  Item held = ById(newer->PlayerItemId);
  if (!held && IsSingle(*newer)) {
    const Items& twins = OfItem(newer->ItemId);
    const auto same = std::ranges::find_if(twins, [&](const Item& twin) { return AreOfOneKind(*twin, *newer); });
    if (same != twins.end()) held = *same;
  }
  if (held == newer) return held;
  const bool isSameClass = held && typeid(*held) == typeid(*newer);
  const bool staysInPlace = isSameClass && held->PlayerItemId == newer->PlayerItemId && held->ItemId == newer->ItemId &&
                            held->Type == newer->Type;
  if (staysInPlace) {
    held->Copy(*newer);
    return held;
  }
  if (held) TakeOut(held);
  if (isSameClass) held->Copy(*newer);
  File(isSameClass ? held : newer);
  return isSameClass ? held : newer;
}

void PlayerItemIndex::Put(const Item& item) {
  Item held = ById(item->PlayerItemId);
  if (held == item) return;
  if (held) TakeOut(held);
  File(item);
}

PlayerItemIndex::Item PlayerItemIndex::Remove(std::string_view playerItemId) {
  Item held = ById(playerItemId);
  if (held) TakeOut(held);
  return held;
}

}  // namespace Quib
