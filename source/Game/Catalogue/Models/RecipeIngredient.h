#pragma once

#include <cstdint>
#include <string>

namespace Quib {

// So much of an item that something takes.
struct RecipeIngredient {
  std::string ItemId;
  int32_t Amount = 0;
  bool operator==(const RecipeIngredient&) const = default;
};

}  // namespace Quib
