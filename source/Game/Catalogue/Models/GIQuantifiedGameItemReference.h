#pragma once

#include "source/Game/Catalogue/Models/RecipeIngredient.h"

namespace Quib {

namespace Client {
struct TQuantifiedGameItemReference;
}

// An item and its amount: part of a price, or of what is bought.
struct GIQuantifiedGameItemReference {
  std::string ItemId;
  int32_t Amount = 0;
  bool IgnoreQuantityCap = false;  // may exceed the player's cap

  GIQuantifiedGameItemReference() = default;
  GIQuantifiedGameItemReference(std::string itemId, int32_t amount) : ItemId(std::move(itemId)), Amount(amount) {}
  explicit GIQuantifiedGameItemReference(const Client::TQuantifiedGameItemReference& record);
  Quib::RecipeIngredient RecipeIngredient() const { return {ItemId, Amount}; }
  std::string ToString() const;  // for logs
  bool operator==(const GIQuantifiedGameItemReference&) const = default;
};

}  // namespace Quib
