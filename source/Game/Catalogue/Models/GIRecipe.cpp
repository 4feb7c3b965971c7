#include "source/Game/Catalogue/Models/GIRecipe.h"

#include "protocol/recipes.h"
#include "source/Common/Util/TextHash.h"

namespace Quib {

static const std::string _noText;

GIRecipe::GIRecipe() : _hashReference(&_noText) {}

void GIRecipe::ReadLists(const std::vector<std::string>& applicableTo,
                         const std::vector<Client::TRecipeIngredient>& ingredients) {
  auto& hashes = _applicableToHash.Entries();
  hashes.clear();
  for (const std::string& id : applicableTo) hashes.push_back(TextHash(id));
  _applicableToHash.SortEntries();
  _ingredients.clear();
  for (const Client::TRecipeIngredient& ingredient : ingredients) {
    _ingredients.push_back({ingredient.ItemId, ingredient.Amount});
  }
}

}  // namespace Quib
