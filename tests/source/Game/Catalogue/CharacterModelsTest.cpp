#include <gtest/gtest.h>

#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIExperience.h"
#include "source/Game/Catalogue/Models/GIGenericItem.h"
#include "source/Game/Catalogue/Models/GIRecipes.h"

namespace Quib {

using namespace Client;

TEST(CharacterModelsTest, ACharacterHasTheLatestUnlockedSkin) {
  struct Case {
    std::vector<int32_t> Begins;
    int32_t Evolution, Skin;
  };
  for (const Case& c : std::initializer_list<Case>{
           {{5, 1, 3}, 0, 1}, {{5, 1, 3}, 2, 1}, {{5, 1, 3}, 4, 2}, {{5, 1, 3}, 9, 3}, {{}, 7, 1}}) {
    TCharacter record;
    for (int32_t level : c.Begins) record.EvolutionSkinsMap[level] = "look";
    EXPECT_EQ(MakeItem<GICharacter>(record)->RetrieveSkinIndex(c.Evolution), c.Skin) << c.Evolution;
  }
  EXPECT_TRUE(MakeItem<GICharacter>(TCharacter())->HasSkinAtEvolutionLevel(1));
}

TEST(CharacterModelsTest, MaterialsMatchCharactersByTheirTags) {
  TCharacter record;
  record.Rarity = TEItemRarityQualifier::UNCOMMON;
  record.RelatedRaceList = {"owl"};
  const auto character = MakeItem<GICharacter>(record);
  using By = EItemReferenceListBehaviorType;
  using Tags = GICharacter::Tags;
  EXPECT_EQ(character->GetMaterialRelationTags(By::CharacterRarity), Tags{"Legendary"});
  EXPECT_EQ(character->GetMaterialRelationTags(By::CharacterRace), Tags{"owl"});
  EXPECT_EQ(character->GetMaterialRelationTags(By::CharacterOriginal), Tags{});
  EXPECT_EQ(character->SourceableTimestamp(), std::nullopt);
}

TEST(CharacterModelsTest, ExperienceCurvesMayHaveGaps) {
  TRewardedLevelCurve record;
  record.RewardedLevelCurveEntries[1].Value = 100;
  record.RewardedLevelCurveEntries[3].Value = 300;
  record.RewardedLevelCurveEntries[3].RewardReference = "party";
  record.RewardedLevelCurveEntries[-2].Value = 7;
  const auto curve = MakeItem<GIExperience>(record);
  EXPECT_EQ(curve->ExperiencePerLevel(), (std::vector<int32_t>{-1, 100, -1, 300}));
  EXPECT_EQ(curve->MaxLevel(), 3);
  EXPECT_EQ(curve->RewardPerLevel(3), "party");
  EXPECT_EQ(curve->RewardPerLevel(2), "");
  EXPECT_EQ(curve->GetExperienceFromLevelInterval(1, 4), 399);
  EXPECT_EQ(curve->GetExperienceFromLevelInterval(3, 50), 300);
  EXPECT_EQ(curve->GetExperienceFromLevelInterval(3, 3), 0);
  EXPECT_EQ(MakeItem<GIExperience>(TRewardedLevelCurve())->MaxLevel(), -1);
}

// ---- Recipes

static TIngredientMultiplier Multiplier(int32_t min, int32_t max, int32_t whole, double decimal) {
  TIngredientMultiplier entry;
  entry.LevelRange->MinLevel = min;
  entry.LevelRange->MaxLevel = max;
  entry.Multiplier = whole;
  entry.MultiplierWithDecimalPrecision = decimal;
  return entry;
}

TEST(RecipesTest, PotionCostsFollowTheLastRangeOfTheLevel) {
  using Levels = std::vector<double>;
  TConsumePotionRecipe record;
  record.IngredientMultipliers = {Multiplier(1, 5, 2, 0), Multiplier(3, 3, 3, 0), Multiplier(9, 6, 8, 0)};
  auto recipe = MakeItem<GIRecipeConsumePotion>(record);
  EXPECT_EQ(recipe->LevelMultipliers(), (Levels{1, 2, 2, 3, 2, 2, 1}));
  record.FloatIngredientMultiplier = {Multiplier(1, 2, 7, 0.5)};
  recipe->Copy(*MakeItem<GIRecipeConsumePotion>(record));
  EXPECT_EQ(recipe->LevelMultipliers(), (Levels{1, 0.5, 0.5}));
  record.FloatIngredientMultiplier = {Multiplier(-3, INT32_MAX, 7, 0.5)};  // for every possible level
  recipe->Copy(*MakeItem<GIRecipeConsumePotion>(record));
  EXPECT_EQ(recipe->LevelMultipliers(), Levels(INT16_MAX + 1, 0.5));
}

TEST(RecipesTest, RecipesKnowTheirCharactersAndIngredients) {
  TUpgradeCharacterEvolutionRecipe record;
  record.ApplicableTo = {"ember", "ash"};
  TRecipeIngredient gold;
  gold.ItemId = "gold";
  gold.Amount = 5;
  record.Ingredients = {gold};
  const auto recipe = MakeItem<GIRecipeCharacterEvolution>(record);
  EXPECT_EQ(recipe->Ingredients(), (std::vector<RecipeIngredient>{{"gold", 5}}));
  EXPECT_EQ(recipe->MaxEvolution(), 1);
  for (const char* id : {"ember", "ash", "frost"}) {
    TCharacter character;
    character.Id = id;
    EXPECT_EQ(recipe->ApplicableToHash().contains(MakeItem<GICharacter>(character)->HashId()),
              id != std::string("frost"));
  }
  for (int32_t level : {2, 5, 3}) record.EvolutionIngredientMap[level] = {};
  record.ApplicableTo = {"frost"};
  recipe->Copy(*MakeItem<GIRecipeCharacterEvolution>(record));
  EXPECT_EQ(recipe->MaxEvolution(), 5);
  EXPECT_EQ(recipe->ApplicableToHash().size(), 1u);
}

TEST(RecipesTest, AGenericItemDependsOnTheCharacter) {
  TGenericItem record;
  record.DefaultItemReference = "wood";
  for (const auto& [item, characters] :
       std::map<std::string, std::vector<std::string>>{{"gold", {"ash", "ember"}}, {"iron", {"ember", "frost"}}}) {
    TGenericItemOverride other;
    other.OverrideItemReference = item;
    other.ApplicableToReferences = characters;
    record.GenericItemOverrideList.push_back(other);
  }
  const auto item = MakeItem<GIGenericItem>(record);
  EXPECT_EQ(item->GetOverrideForItem("ember"), "gold");
  EXPECT_EQ(item->GetOverrideForItem("frost"), "iron");
  EXPECT_EQ(item->GetOverrideForItem("chief"), "wood");
}

}  // namespace Quib
