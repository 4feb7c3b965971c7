// The player moves the slider for a character's level. The time must not depend on how many potions there are.
#include <benchmark/benchmark.h>

#include "protocol/player_models.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/CharacterLevelModel.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Store/StoreLinkFacade.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GICharacterConfig.h"
#include "source/Game/Catalogue/Models/GIExperience.h"
#include "source/Game/Catalogue/Models/GIRecipes.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "tests/support/OwnedItems.h"

namespace Quib {
namespace {

static constexpr int16_t _levels = 80;

struct Drinker : OwnedItems {
  StoreLinkFacade Shop;
  GadgetService Gadgets{Services, Inventory, Catalogue, Features};
  AssetFacade Assets;
  GlobalTimeFacade Time;
  std::optional<CharacterFacade> Characters;

  explicit Drinker(int32_t potionsOfEachKind) {
    Client::TCharacter ember;
    ember.Id = ember.Name = "ember";
    ember.ExperienceReference = "curve";
    AddModel<GICharacter>(ember);
    Client::TCharacterConfig config;
    config.Id = "config";
    config.LevelCap = _levels;
    AddModel<GICharacterConfig>(config);
    Client::TRewardedLevelCurve curve;
    curve.Id = "curve";
    for (int16_t level = 1; level <= _levels; ++level) curve.RewardedLevelCurveEntries[level].Value = 100;
    AddModel<GIExperience>(curve);
    Client::TConsumePotionRecipe recipe;
    recipe.Id = "potion_recipe";
    auto& price = recipe.FloatIngredientMultiplier.emplace_back();
    price.LevelRange->MinLevel = 1;
    price.LevelRange->MaxLevel = _levels;
    price.MultiplierWithDecimalPrecision = 1;
    AddModel<GIRecipeConsumePotion>(recipe);
    Client::TListPlayerModelsResponse response;
    for (const int32_t xp : {20, 300, 4000}) {
      Client::TPotion potion;
      potion.Id = "potion_" + std::to_string(xp);
      potion.ExperiencePoints = xp;
      AddModel<GIPotion>(potion);
      auto& owned = response.PlayerPotionListResponse->PlayerPotionList.emplace_back();
      owned.Id = "my_" + std::to_string(xp);
      owned.ItemId = "potion_" + std::to_string(xp);
      owned.Quantity = potionsOfEachKind;
    }
    auto& character = response.PlayerCharacterListResponse->PlayerCharacterList.emplace_back();
    character.Id = "my_ember";
    character.ItemId = "ember";
    character.Level = 1;
    Receive(response);
    Facade.Currency.Gold = 1'000'000;
    Characters.emplace(CatalogueFacade, Facade, Engine::Ref<TuneUpsFacade>(), Shop, Assets, Time,
                       Engine::Ref<StatBoostServiceOnline>(), Gadgets);
  }
};

void PotionsForALevel(benchmark::State& state) {  // with 5,000 of each kind at most 1.5 times as long as with 50
  Drinker player(int32_t(state.range(0)));
  CharacterLevelModel plan(player.Characters->GetCharacterByGameItemId("ember"));
  int32_t level = 1;
  for (auto _ : state) {
    plan.FetchPotionsForDesiredLevel(level = level % _levels + 1, false);
    benchmark::DoNotOptimize(plan.PreviewLevel());
  }
}
BENCHMARK(PotionsForALevel)->Arg(50)->Arg(5'000)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Quib
