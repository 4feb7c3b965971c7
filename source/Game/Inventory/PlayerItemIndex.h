#pragma once

#include <array>
#include <set>
#include <unordered_map>
#include <unordered_set>

#include "engine/core/EnumCount.h"
#include "source/Game/Inventory/Items/PlayerItem.h"

namespace Quib {

// Finds the player's items by the server's id, by the catalogue's id and by type. An update touches only the items that
// it names.
class PlayerItemIndex {
 public:
  using Item = std::shared_ptr<PlayerItem>;
  using Items = std::vector<Item>;

  Item ById(std::string_view playerItemId) const;  // null if the player has none
  // All player items with that id in the catalogue, the oldest first.
  const Items& OfItem(std::string_view itemId) const;
  const Items& OfType(EPlayerItemType type) const;  // the oldest first
  Items All() const;
  // `all` lists everything that the player has of the given types, and of all types that occur in it. Returns the
  // server's ids of the known items that are missing there.
  std::vector<std::string> LeftOutBy(const Items& all, std::set<EPlayerItemType> types = {}) const;

  // Stores the newer state of an item. Returns the object that represents the item from now on: the existing one if it
  // is of the same class, otherwise `newer`.
  Item Merge(const Item& newer);
  void Put(const Item& item);  // stores this object, and replaces the one with the same id
  Item Remove(std::string_view playerItemId);

 private:
  struct Hash {
    using is_transparent = void;
    size_t operator()(std::string_view id) const { return std::hash<std::string_view>()(id); }
    size_t operator()(const Item& item) const { return (*this)(item->PlayerItemId); }
  };
  struct IsSame {
    using is_transparent = void;
    bool operator()(const Item& a, const Item& b) const { return a->PlayerItemId == b->PlayerItemId; }
    bool operator()(std::string_view id, const Item& item) const { return item->PlayerItemId == id; }
  };

  // Removed items stay in the list until it is read, because closing each gap at once would move thousands of items.
  struct TypeList {
    Items All;
    std::vector<const PlayerItem*> Removed;
    void Settle();  // closes the gaps
  };

  void File(const Item& item);
  void TakeOut(const Item& item);

  std::unordered_set<Item, Hash, IsSame> _byId;
  std::unordered_map<std::string, Items, Hash, std::equal_to<>> _byItemId;
  mutable std::array<TypeList, Engine::EnumCount<EPlayerItemType>> _byType;
};

}  // namespace Quib
