#pragma once

#include <string>
#include <vector>

namespace Quib {

struct GIQuantifiedGameItemReference;
enum class EStoreElement : int32_t;

// Leads the player to where missing items can be had. Items of which the player has enough are left out. Written in
// source/Features/ResourceSearch/: whatever has a price needs it, and the search knows all features that bring items.
struct MissingItems {
  static void Find(const std::string& itemId, int32_t amount);
  static void Find(const std::vector<GIQuantifiedGameItemReference>& items);
  static bool Find(EStoreElement storeElement, int32_t neededAmount);  // false: the element isn't an item
};

}  // namespace Quib
