#pragma once

#include <cstdint>
#include <string>

namespace Quib {

// An item and its amount in a price.
struct RecipeIngredient {
  std::string ItemId;
  int32_t Amount = 0;
  bool operator==(const RecipeIngredient&) const = default;
};

}  // namespace Quib
