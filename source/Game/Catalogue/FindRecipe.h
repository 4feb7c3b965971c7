#pragma once

#include "source/Common/Util/TextHash.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIRecipes.h"

namespace Quib {

// Returns the catalogue's first recipe of type T for that item for which `fits` is true, or null:
//   FindRecipe<GIRecipeOpenCrate>(*_gameItemFacade, crate.Id())
template <class T, class Fits>
std::shared_ptr<T> FindRecipe(const GameItemFacade& catalogue, std::string_view itemId, Fits fits) {
  for (const auto& model : catalogue.GetGameItemsByType(T::List)) {
    auto recipe = std::dynamic_pointer_cast<T>(model);
    if (recipe && recipe->ApplicableToHash().contains(TextHash(itemId)) && fits(*recipe)) return recipe;
  }
  return nullptr;
}
template <class T>
std::shared_ptr<T> FindRecipe(const GameItemFacade& catalogue, std::string_view itemId) {
  return FindRecipe<T>(catalogue, itemId, [](const T&) { return true; });
}

}  // namespace Quib
