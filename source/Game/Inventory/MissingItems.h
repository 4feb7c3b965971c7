#pragma once

#include <string>
#include <vector>

namespace Quib {

struct GIQuantifiedGameItemReference;
enum class EStoreElement : int32_t;

// Leads the player to where missing items can be obtained. Skips items of which the player has enough. Written in
// source/Features/ResourceSearch/, because everything with a price needs it, but only the search knows all features
// that give items.
struct MissingItems {
  static void Find(const std::string& itemId, int32_t amount);
  static void Find(const std::vector<GIQuantifiedGameItemReference>& items);
  static bool Find(EStoreElement storeElement, int32_t neededAmount);  // false if the element isn't an item
};

}  // namespace Quib
