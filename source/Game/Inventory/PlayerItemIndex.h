#pragma once

#include <array>
#include <set>
#include <unordered_map>
#include <unordered_set>

#include "engine/core/EnumCount.h"
#include "source/Game/Inventory/Items/PlayerItem.h"

namespace Quib {

// The player's items by the server's id, by the catalogue's and by type. A change touches what it names, nothing else.
class PlayerItemIndex {
 public:
  using Item = std::shared_ptr<PlayerItem>;
  using Items = std::vector<Item>;

  Item ById(std::string_view playerItemId) const;  // none: the player has none
  // All player items that are one thing of the catalogue, the oldest first.
  const Items& OfItem(std::string_view itemId) const;
  const Items& OfType(EPlayerItemType type) const;  // the oldest first
  Items All() const;
  // The server's ids of what is gone when `all` is everything that the player has of these types, and of those that
  // occur in it.
  std::vector<std::string> LeftOutBy(const Items& all, std::set<EPlayerItemType> types = {}) const;

  // Takes a newer state of an item over, and answers which object is that item from now on: the one that all hold
  // already, unless it was of another class.
  Item Merge(const Item& newer);
  void Put(const Item& item);  // the very item, in the place of the one with its id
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

  // A removed item stays in the list until somebody reads it: to close each gap at once would move thousands.
  struct TypeList {
    Items All;
    std::vector<const PlayerItem*> Removed;
    void Settle();
  };

  void File(const Item& item);
  void TakeOut(const Item& item);

  std::unordered_set<Item, Hash, IsSame> _byId;
  std::unordered_map<std::string, Items, Hash, std::equal_to<>> _byItemId;
  mutable std::array<TypeList, Engine::EnumCount<EPlayerItemType>> _byType;
};

}  // namespace Quib
