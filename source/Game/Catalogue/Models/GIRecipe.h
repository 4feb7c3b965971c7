#pragma once

#include "source/Game/Catalogue/Models/CatalogueItem.h"
#include "source/Game/Catalogue/Models/RecipeIngredient.h"

namespace Quib {

namespace Client {
struct TRecipeIngredient;
}

// The price of an action, and the items of the catalogue that it applies to.
class GIRecipe : public GIBaseItem {
 public:
  bool IgnorePlayerLevelRequirement() const { return _ignorePlayerLevelRequirement; }
  const std::string& HashReference() const { return *_hashReference; }
  const Client::SortedSet<int32_t>& ApplicableToHash() const { return _applicableToHash; }  // HashIds of models
  const std::vector<RecipeIngredient>& Ingredients() const { return _ingredients; }

 protected:
  GIRecipe();
  template <class Record>
  void Read(const std::shared_ptr<const Record>& record) {
    GIBaseItem::Read(record);
    _ignorePlayerLevelRequirement = record->IgnorePlayerLevelRequirement;
    _hashReference = &record->HashReference;
    ReadLists(record->ApplicableTo, record->Ingredients);
  }

 private:
  void ReadLists(const std::vector<std::string>& applicableTo,
                 const std::vector<Client::TRecipeIngredient>& ingredients);

  bool _ignorePlayerLevelRequirement = false;
  const std::string* _hashReference;  // in the record
  Client::SortedSet<int32_t> _applicableToHash;
  std::vector<RecipeIngredient> _ingredients;
};

}  // namespace Quib
