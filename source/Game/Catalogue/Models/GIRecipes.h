#pragma once

#include "protocol/character_recipes.h"
#include "protocol/potion_recipes.h"
#include "source/Game/Catalogue/Models/GIRecipe.h"

namespace Quib {

// ---- Characters

// The price of turning potions into experience.
class GIRecipeConsumePotion
    : public CatalogueItem<Client::TConsumePotionRecipe, GameItemType::RecipeConsumePotion, GIRecipe> {
 public:
  // Factors of the price for a point of experience, by the character's level.
  const std::vector<double>& LevelMultipliers() const { return _levelMultipliers; }

 protected:
  void Prepare() override;

 private:
  std::vector<double> _levelMultipliers;
};

class GIRecipeUnlockCharacter
    : public CatalogueItem<Client::TUnlockCharacterRecipe, GameItemType::RecipeUnlockCharacter, GIRecipe> {
 public:
  int16_t TargetQuality() const { return Data().TargetQuality; }  // with which the character starts
};

class GIRecipeUpgradeCharacterLevel
    : public CatalogueItem<Client::TUpgradeCharacterLevelRecipe, GameItemType::RecipeUpgradeCharacterLevel, GIRecipe> {
};

// For characters from the starting quality up to the target quality, which isn't included.
class GIRecipeUpgradeCharacterQuality : public CatalogueItem<Client::TUpgradeCharacterQualityRecipe,
                                                             GameItemType::RecipeUpgradeCharacterQuality, GIRecipe> {
 public:
  int16_t StartingQuality() const { return Data().StartingQuality; }
  int16_t TargetQuality() const { return Data().TargetQuality; }
};

// Its ingredients are GIGenericItems, because each character needs others.
class GIRecipeCharacterEvolution
    : public CatalogueItem<Client::TUpgradeCharacterEvolutionRecipe, GameItemType::RecipeCharacterEvolution, GIRecipe> {
 public:
  using IngredientsPerLevel = Client::SortedMap<int32_t, std::vector<Client::TGenericIngredient>>;

  const IngredientsPerLevel& EvolutionIngredientsPerEvoLevel() const { return Data().EvolutionIngredientMap; }
  int32_t MaxEvolution() const {
    const auto& levels = EvolutionIngredientsPerEvoLevel().Entries();
    return levels.empty() ? 1 : std::max(1, levels.back().first);
  }
};

// ---- Everything else

class GIRecipeInstantOpenCrate
    : public CatalogueItem<Client::TInstantOpenCrateRecipe, GameItemType::RecipeInstantOpenCrate, GIRecipe> {};
class GIRecipeOpenCrate : public CatalogueItem<Client::TOpenCrateRecipe, GameItemType::RecipeOpenCrate, GIRecipe> {};
class GIRecipeUpgradePlayerLevel
    : public CatalogueItem<Client::TUpgradePlayerLevelRecipe, GameItemType::RecipeUpgradePlayerLevel, GIRecipe> {};
class GIRecipeOpenGacha : public CatalogueItem<Client::TOpenGachaRecipe, GameItemType::RecipeOpenGacha, GIRecipe> {};
class GIRecipeCreateAlliance
    : public CatalogueItem<Client::TCreateAllianceRecipe, GameItemType::RecipeCreateAlliance, GIRecipe> {};

}  // namespace Quib
