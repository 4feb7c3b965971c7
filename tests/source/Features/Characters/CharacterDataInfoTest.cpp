/*
 * The tests check how one character's level, rank, evolution, promotions, badges and power follow
 * from catalogue records and player records. SetUp fills the catalogue with the character "ember"
 * and its level prices, then Begin creates the facade and keeps the character's record in Ember.
 * Where a test needs recipes, it adds them and raises OnListModelsReceived, so that the existing
 * record takes them in. Own, OwnPieces and OwnMaterial send what the player has. Unless Begin is
 * called again, Ember stays the same object, so the checks also show that it follows later
 * changes.
 */
#include "source/Features/Characters/CharacterDataInfo.h"

#include <random>

#include "protocol/player_models.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Features/Characters/CharacterBadges.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/CharacterLevelModel.h"
#include "source/Features/Characters/CharacterQualityModel.h"
#include "source/Features/Characters/CharacterXpPotionModel.h"
#include "source/Features/Characters/Models/PlayerCharacterAttributeData.h"
#include "source/Features/Collection/CollectionSortingOptions.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Store/StoreLinkFacade.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GICharacterConfig.h"
#include "source/Game/Catalogue/Models/GICharacterPiece.h"
#include "source/Game/Catalogue/Models/GIExperience.h"
#include "source/Game/Catalogue/Models/GIGenericItem.h"
#include "source/Game/Catalogue/Models/GIRecipes.h"
#include "source/Game/Catalogue/Models/GIRegion.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Inventory/EStoreElement.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "tests/support/OwnedItems.h"

namespace Quib {
namespace {

// Counts the visits instead of opening a screen, so a test can tell that an upgrade was refused
// for lack of gold.
struct Store : StoreLinkFacade {
  int32_t Visits = 0;
  void LinkToStore(EStoreElement, int32_t) override { ++Visits; }
};

// Gives every character the same boosts, whatever it wears, and counts the requests. A test
// changes Boosts directly and then has to raise OnGadgetEquipped itself, because nothing is really
// equipped.
struct WornGadgets : GadgetService {
  using GadgetService::GadgetService;
  // Mutable because the overridden method is const but still has to count.
  mutable int32_t Requested = 0;
  Battle::StatBoosts Boosts;
  Battle::StatBoosts GetTotalGadgetBoostsByCharacter(const std::string&) const override {
    ++Requested;
    return Boosts;
  }
};

struct CharacterDataInfoTest : OwnedItemsTest {
  Store Shop;
  WornGadgets Gadgets{Services, Inventory, Catalogue, Features};
  AssetFacade Assets;
  GlobalTimeFacade Time;
  // Declared after the shop, gadgets, assets and time that it is given, so it is destroyed before
  // them. It is optional because it can only be created once the catalogue is filled, and because
  // Begin may replace it.
  std::optional<CharacterFacade> Characters;
  std::shared_ptr<CharacterDataInfo> Ember;

  // Begin comes last because it looks up "ember", which has to be in the catalogue by then.
  void SetUp() override {
    Client::TCharacter ember;
    ember.Id = ember.Name = "ember";
    ember.ExperienceReference = "curve";
    AddModel<GICharacter>(ember);
    Client::TCharacterPiece piece;
    piece.Id = "piece_ember";
    piece.CharacterId = "ember";
    AddModel<GICharacterPiece>(piece);
    Client::TCharacterConfig config;
    config.Id = "config";
    config.LevelCap = 3;
    AddModel<GICharacterConfig>(config);
    Client::TRewardedLevelCurve curve;
    curve.Id = "curve";
    // Leaving level 1 takes 100 experience and leaving level 2 takes 200. The entry of 300 for
    // level 3 matters only where the cap lies above 3.
    for (int16_t level : {1, 2, 3}) curve.RewardedLevelCurveEntries[level].Value = level * 100;
    AddModel<GIExperience>(curve);
    Client::TConsumePotionRecipe potion;
    potion.Id = "potion_recipe";
    // Gold for each point of experience, by the level at which the point is gained: 2 at level 1,
    // 1.5 at level 2, 0.1 at level 3. Each range covers a single level, so an upgrade across
    // levels has to be priced in parts.
    for (auto [level, price] : {std::pair(1, 2.), {2, 1.5}, {3, 0.1}}) {
      auto& range = potion.FloatIngredientMultiplier.emplace_back();
      range.LevelRange->MinLevel = range.LevelRange->MaxLevel = level;
      range.MultiplierWithDecimalPrecision = price;
    }
    AddModel<GIRecipeConsumePotion>(potion);
    Begin();
  }
  // Creates the facade from the present catalogue and player records. A test calls it again to see
  // what a facade makes of records that were there before it. The old facade is destroyed first,
  // and Ember is then fetched anew from the new one.
  void Begin() {
    Characters.emplace(CatalogueFacade, Facade, Engine::Ref<TuneUpsFacade>(), Shop, Assets, Time,
                       Engine::Ref<StatBoostServiceOnline>(), Gadgets);
    Ember = Characters->GetCharacterByGameItemId("ember");
    // A failure here leaves only Begin. After SetUp the test body is then skipped, but a test that
    // calls Begin itself goes on.
    ASSERT_TRUE(Ember);
  }

  // Fills the parts that the recipe types share. What differs, such as the qualities or the
  // evolution map, is set by the caller before the recipe is added to the catalogue. An empty
  // price leaves the recipe without plain ingredients.
  template <class T>
  static T RecipeFor(const std::string& character, const std::string& id,
                     const std::vector<std::pair<std::string, int32_t>>& price) {
    T recipe;
    recipe.Id = id;
    recipe.ApplicableTo = {character};
    for (const auto& [item, amount] : price) {
      auto& part = recipe.Ingredients.emplace_back();
      part.ItemId = item;
      part.Amount = amount;
    }
    return recipe;
  }
  // Sends the character as the server would. The record's id is the same in every call, so a later
  // call gives a new state of the same character. Only the character list is filled: tests count
  // on pieces, potions and materials from earlier calls staying.
  void Own(int32_t level, int32_t experience = 0, int32_t quality = 1, int32_t evolution = 1, int32_t promotion = 0) {
    Client::TListPlayerModelsResponse response;
    auto& record = response.PlayerCharacterListResponse->PlayerCharacterList.emplace_back();
    record.Id = "my_ember";
    record.ItemId = "ember";
    record.Level = int16_t(level);
    record.CurrentLevelExperience = experience;
    record.Quality = int16_t(quality);
    record.Evolution = evolution;
    record.PromotionLevel = promotion;
    Receive(response);
  }
  // The count is the new total and isn't added to the old one: after 9 and then 10, the player has
  // 10 pieces.
  void OwnPieces(int32_t count) {
    Client::TListPlayerModelsResponse response;
    auto& record = response.PlayerCharacterPieceListResponse->PlayerCharacterPieceList.emplace_back();
    record.Id = "my_piece";
    record.ItemId = "piece_ember";
    record.Quantity = count;
    Receive(response);
  }
  void OwnMaterial(const std::string& id, int32_t count) {
    Client::TListPlayerModelsResponse response;
    auto& record = response.PlayerMaterialListResponse->PlayerMaterialList.emplace_back();
    // The id is made from the material, so wood and iron are separate records.
    record.Id = "my_" + id;
    record.ItemId = id;
    record.Quantity = count;
    Receive(response);
  }
};

// ---- Experience

TEST_F(CharacterDataInfoTest, TheGoldPriceOfExperienceDependsOnTheLevels) {
  Own(1, 30);
  EXPECT_EQ(Ember->GetCostForXpUpgrade(150), 260);           // 70 for 2 each, 80 for 1.5
  EXPECT_EQ(Ember->GetCostForXpUpgrade(100000), 140 + 300);  // the last level takes none
  EXPECT_FLOAT_EQ(CharacterDataInfo::ClampMultiplier(0.123456), 0.12346f);
  EXPECT_FLOAT_EQ(CharacterDataInfo::ClampMultiplier(0.5), 0.5f);

  int32_t left = 0;
  // Of the 350 points, 100 go to level 1 and 200 to level 2, which leaves 50 at level 3.
  EXPECT_EQ(Ember->GetLevelFromExperienceAndStartingLevel(350, 1, left), 3);
  EXPECT_EQ(left, 50);
  Own(3);
  // At the cap no experience can be taken, so there is nothing to pay for, although level 3 has a
  // price.
  EXPECT_EQ(Ember->GetCostForXpUpgrade(100), 0);
}

// Both the starting state and the request vary, including requests below zero and above what the
// character can still take. The seed is fixed, so a failure can be repeated.
TEST_F(CharacterDataInfoTest, TheExperienceForAllGoldMatchesASimpleSearch) {
  std::mt19937 random(7);
  for (int32_t round = 0; round < 200; ++round) {
    Own(1 + int32_t(random() % 3), int32_t(random() % 100));
    const int32_t gold = int32_t(random() % 600), wanted = int32_t(random() % 800) - 10;
    // The search starts at the request, limited to what the character can take, and goes down one
    // point at a time until the price fits. It ends at 0 at the latest, which costs nothing. With
    // 30 points at level 1 and 143 gold, for example, 72 points cost 140 + 3 = 143 and are the
    // most that fit.
    int32_t expected = std::min(Ember->GetCharacterXpCap(), std::max(0, wanted));
    while (Ember->GetCostForXpUpgrade(expected) > gold) --expected;
    ASSERT_EQ(Ember->GetMaxXpUpgradeWithGold(gold, wanted), expected) << gold << " " << wanted;
  }
}

TEST_F(CharacterDataInfoTest, ACharacterAtTheMaximumLevelTakesNoPotions) {
  Client::TPotion juice;
  juice.Id = "juice";
  juice.ExperiencePoints = 20;
  AddModel<GIPotion>(juice);
  Client::TListPlayerModelsResponse response;
  auto& mine = response.PlayerPotionListResponse->PlayerPotionList.emplace_back();
  mine.Id = "my_juice";
  mine.ItemId = "juice";
  mine.Quantity = 5;
  Receive(response);
  Facade.PlayerExperience.Level = 9;  // raises the cap above the curve
  // The curve has no entry for level 4, so the plan has to go by the cap: level 3, the curve's
  // last, still takes potions, and level 4 takes none.
  for (const int32_t level : {3, 4}) {
    Own(level);
    EXPECT_EQ(Ember->CharacterMaxLevel(), 4);
    CharacterLevelModel plan(Ember);
    Facade.Currency.Gold = 1'000;
    EXPECT_EQ(plan.IsCurrentLevelMax(), level == 4);
    EXPECT_EQ(plan.CanAllocate(*plan.AvailableXpPotions().at(0)), level < 4);
  }
}

// Returns how many potions of each kind are needed, found one by one with a price check for each: strong ones below the
// need, then weak ones up to it, then without the surplus.
static std::vector<int32_t> PlanByHand(const CharacterDataInfo& character, const std::vector<int32_t>& xp,
                                       const std::vector<int32_t>& owned, int32_t needed, int32_t gold) {
  // The kinds have to be sorted from weakest to strongest, since the passes below rely on the
  // index for strength.
  std::vector<int32_t> planned(xp.size());
  int32_t gained = 0;
  // Plans one more potion of a kind, or returns false if all owned ones are planned or the gold
  // doesn't cover the new total. The price is asked for the whole sum, since the price of a point
  // changes with the level that it falls in.
  const auto take = [&](size_t kind) {
    if (planned[kind] == owned[kind] || character.GetCostForXpUpgrade(gained + xp[kind]) > gold) return false;
    ++planned[kind];
    gained += xp[kind];
    return true;
  };
  // Strongest first, but staying strictly below the need. For a need of 100 with plenty of each
  // kind this takes one 70 and one 20, which makes 90.
  for (size_t kind = xp.size(); kind-- > 0;) {
    while (gained + xp[kind] < needed && take(kind)) {}
  }
  // Fills the remaining gap with the weakest kind that is left: another 20 brings the 90 to 110.
  for (size_t kind = 0; kind < xp.size(); ++kind) {
    while (gained < needed && take(kind)) {}
  }
  // Removes what the last potion made needless. With one 20 and one 70 for a need of 60, the
  // passes above take both and reach 90. The 70 can't go, as 20 would be left, but the 20 can.
  for (size_t kind = xp.size(); kind-- > 0;) {
    for (; planned[kind] > 0 && gained - xp[kind] >= needed; gained -= xp[kind]) --planned[kind];
  }
  return planned;
}

TEST_F(CharacterDataInfoTest, PotionPlansMatchASimpleSearch) {
  const std::vector<int32_t> xp{20, 70, 900};
  // The kinds enter the catalogue out of order, while xp, owned and the plan by hand run from
  // weakest to strongest. The comparison below therefore needs AvailableXpPotions to be sorted by
  // experience.
  for (const size_t kind : {2, 0, 1}) {
    Client::TPotion potion;
    potion.Id = "potion_" + std::to_string(kind);
    potion.ExperiencePoints = xp[kind];
    AddModel<GIPotion>(potion);
  }
  std::mt19937 random(11);
  for (int32_t round = 0; round < 400; ++round) {
    std::vector<int32_t> owned(xp.size());
    int32_t all = 0, rest = 0;
    Client::TListPlayerModelsResponse response;
    for (size_t kind = 0; kind < xp.size(); ++kind) {
      auto& record = response.PlayerPotionListResponse->PlayerPotionList.emplace_back();
      record.ItemId = "potion_" + std::to_string(kind);
      record.Id = "my_potion_" + std::to_string(kind);
      // At most one of the strongest kind and up to eight of the others. A count of 0 occurs too,
      // and that kind still has to be listed, because the plans are compared entry by entry.
      record.Quantity = owned[kind] = int32_t(random() % (kind == 2 ? 2 : 9));
      all += owned[kind] * xp[kind];
    }
    Receive(response);
    const int32_t level = 1 + int32_t(random() % 3), experience = int32_t(random() % 100);
    Own(level, experience);
    const int32_t gold = Facade.Currency.Gold = int32_t(random() % 600);

    // Created after the potions, the level and the gold of this round are set, so that it starts
    // from them.
    CharacterLevelModel plan(Ember);
    // What the player can gain at most: the experience of all potions if the gold covers it,
    // otherwise as much as the gold buys.
    const int32_t paid = Ember->GetCostForXpUpgrade(all) <= gold ? all : Ember->GetMaxXpUpgradeWithGold(gold, all);
    // The experience already gained in the present level counts toward the next one, so it is
    // added before the levels are worked out.
    const int32_t reachable = Ember->GetLevelFromExperienceAndStartingLevel(experience + paid, level, rest);
    for (int32_t target = level; target <= 3; ++target) {
      // A target out of reach is cut down to the reachable level. From level 1 with 30 points to a
      // reachable level 3, the need is -30 + 100 + 200 = 270. For the present level it is zero or
      // less, and no potion may be planned.
      int32_t needed = -experience;
      for (int32_t passed = level; passed < std::min(target, reachable); ++passed) needed += passed * 100;
      plan.FetchPotionsForDesiredLevel(target, false);
      std::vector<int32_t> planned;
      for (const auto& potion : plan.AvailableXpPotions()) planned.push_back(potion->AllocatedAmount);
      ASSERT_EQ(planned, PlanByHand(*Ember, xp, owned, needed, gold)) << round << ": " << level << " to " << target;
      // With true, only the limit is checked: the plan may stop short of the target but must not
      // pass it.
      plan.FetchPotionsForDesiredLevel(target, true);
      ASSERT_LE(plan.PreviewLevel(), target);
    }
  }
}

TEST_F(CharacterDataInfoTest, PotionsWithoutExperienceAreNotPlanned) {
  Client::TListPlayerModelsResponse response;
  for (const char* id : {"juice", "milk"}) {
    Client::TPotion potion;
    potion.Id = id;
    potion.ExperiencePoints = 20;
    AddModel<GIPotion>(potion);
    auto& record = response.PlayerPotionListResponse->PlayerPotionList.emplace_back();
    record.Id = std::string("my_") + id;
    record.ItemId = id;
    record.Quantity = 9;
  }
  Receive(response);
  Own(1);
  Facade.Currency.Gold = 1000;
  CharacterLevelModel plan(Ember);
  ASSERT_EQ(plan.AvailableXpPotions().size(), 2u);
  // The same id again, now without experience, while the plan already lists the potion. No number
  // of these fills a need, so planning has to pass over them instead of taking or counting them.
  Client::TPotion empty;
  empty.Id = "juice";
  AddModel<GIPotion>(empty);
  plan.FetchPotionsForDesiredLevel(2, false);
  // The milk does it alone: five give the 100 points, for 200 of the 1000 gold.
  EXPECT_EQ(plan.PreviewLevel(), 2);
  const auto& juice = plan.AvailableXpPotions()[0];
  EXPECT_EQ(juice->AllocatedAmount, 0);
  EXPECT_FALSE(plan.CanAllocate(*juice));
}

TEST_F(CharacterDataInfoTest, WithoutEnoughGoldTheStoreOpens) {
  Own(1);
  Client::TPotion potion;
  potion.Id = "potion";
  potion.ExperiencePoints = 10;
  const auto model = AddModel<GIPotion>(potion);
  // Two potions of 10 points cost 40 gold at level 1, and the player hasn't been given any. The
  // call has to return false without ever running its callback.
  EXPECT_FALSE(Ember->UseXpPotions({model, model}, [](bool) { ADD_FAILURE(); }));
  EXPECT_EQ(Shop.Visits, 1);
}

// ---- Pieces, rank, evolution; recipes that come with a newer catalogue reach the same record

TEST_F(CharacterDataInfoTest, EachUpgradeFollowsItsRecipe) {
  const CharacterQualityModel quality(Ember);  // the same object throughout: it must never show an older state
  const auto shown = [&] {
    return Engine::Format("{0} {1} {2}", Engine::EnumName(quality.GetUpgradeState()),
                          quality.CharacterPiecesProportion(), quality.GetContextualCharacterPieceLabel());
  };
  EXPECT_EQ(Ember->PiecesToUnlock(), 0);
  EXPECT_FALSE(Ember->CanUnlock());  // there is no recipe for it
  // Without a recipe nothing is needed, and the proportion has to be 0 instead of a division by
  // zero. GetRankUpPercentage answers 1 in the same state, so the two can't replace each other.
  EXPECT_EQ(shown(), "PiecesToActivate 0 0/0");
  EXPECT_EQ(Ember->GetRankUpPercentage(), 1);  // no pieces are needed yet
  AddModel<GIRecipeUnlockCharacter>(RecipeFor<Client::TUnlockCharacterRecipe>("ember", "unlock", {{"", 10}}));
  // The higher rank is added first, so the right recipe has to be found by its starting quality
  // and not by its place.
  for (int16_t quality : {2, 1}) {
    auto recipe = RecipeFor<Client::TUpgradeCharacterQualityRecipe>("ember", "quality_" + std::to_string(quality),
                                                                    {{"piece_ember", quality * 20}, {"wood", quality}});
    recipe.StartingQuality = quality;
    recipe.TargetQuality = int16_t(quality + 1);
    AddModel<GIRecipeUpgradeCharacterQuality>(recipe);
  }
  // Ember was fetched before these recipes existed; this event makes it look for them.
  Catalogue.OnListModelsReceived.Raise();
  EXPECT_EQ(Ember->PiecesToUnlock(), 10);
  OwnPieces(9);
  EXPECT_FALSE(Ember->CanUnlock());
  EXPECT_FLOAT_EQ(Ember->GetRankUpPercentage(), 0.9f);
  EXPECT_EQ(shown(), "PiecesToActivate 0.9 9/10");
  OwnPieces(10);
  EXPECT_TRUE(Ember->CanUnlock());
  // Once there are enough pieces, the label is a text key and no longer a count.
  EXPECT_EQ(shown(), "ReadyToActivate 1 progress_info_ready_to_activate");

  Own(1);
  EXPECT_FALSE(Ember->CanUnlock());
  // Owning the character changes the goal from the 10 pieces of the unlock recipe to the 20 of the
  // recipe that starts at quality 1.
  EXPECT_EQ(Ember->PiecesNeeded(), 20);
  EXPECT_EQ(shown(), "PiecesToRankUp 0.5 10/20");
  OwnPieces(20);
  // The shown state looks at the pieces alone. The upgrade also needs the wood, so it stays
  // impossible until that arrives.
  EXPECT_EQ(shown(), "ReadyToRankUp 1 20/20");
  EXPECT_FALSE(Ember->CanUpgradeQuality());
  OwnMaterial("wood", 1);
  EXPECT_TRUE(Ember->CanUpgradeQuality());
  Own(1, 0, 3);  // there is no higher rank
  // Here -1 means that there is no next rank, as opposed to 0 for a rank that needs nothing.
  EXPECT_EQ(Ember->PiecesNeeded(), -1);
  EXPECT_EQ(Ember->GetRankUpPercentage(), -1);
  EXPECT_EQ(shown(), "AtMaximumQuality 1 quality_max");
  EXPECT_EQ(Characters->GetMaxQuality(), 29);  // the server has sent none
  EXPECT_FALSE(quality.CanUpgradeQuality());
  EXPECT_FALSE(Ember->CanUpgradeQuality());
  EXPECT_FALSE(Ember->UpgradeQuality());
}

TEST_F(CharacterDataInfoTest, EvolutionReplacesGenericItemsForTheCharacter) {
  Client::TGenericItem stuff;
  stuff.Id = "stuff";
  stuff.DefaultItemReference = "wood";
  auto& ofEmber = stuff.GenericItemOverrideList.emplace_back();
  // The default item is wood, but for this character the recipe's "stuff" means iron.
  ofEmber.OverrideItemReference = "iron";
  ofEmber.ApplicableToReferences = {"ember"};
  AddModel<GIGenericItem>(stuff);
  auto recipe = RecipeFor<Client::TUpgradeCharacterEvolutionRecipe>("ember", "evolution", {});
  // The key is the evolution to be reached: the price is due at evolution 1, and at 2 there is
  // nothing more to reach.
  auto& price = recipe.EvolutionIngredientMap[2].emplace_back();
  price.GenericItemReference = "stuff";
  price.GenericItemAmount = 3;
  AddModel<GIRecipeCharacterEvolution>(recipe);
  Catalogue.OnListModelsReceived.Raise();

  EXPECT_EQ(Ember->MaxEvolution(), 2);
  OwnMaterial("wood", 3);
  EXPECT_FALSE(Ember->CanEvolve());
  Own(1);
  // The three wood would pay the default price, but they must not count for a character with an
  // item of its own.
  EXPECT_FALSE(Ember->CanEvolve());
  OwnMaterial("iron", 3);
  EXPECT_TRUE(Ember->CanEvolve());
  Own(1, 0, 1, 2);
  EXPECT_FALSE(Ember->CanEvolve());
}

// ---- Promotions

TEST_F(CharacterDataInfoTest, APromotionIsNewHigherOrADuplicate) {
  using State = ECharacterPromotionAcquisitionState;
  Own(1, 0, 4);  // three stars
  int32_t reportCount = 0;
  Characters->OnPromotionManualUpdateReady.Add([&] { ++reportCount; });
  EXPECT_EQ(Ember->GetAcquisitionState(2), State::NEW);
  // An unknown character in the list must not stop the others from being updated, and the whole
  // list is reported once.
  Characters->UpdateOwnedCharacterPromotions({{"ember", 2}, {"nobody", 3}});
  EXPECT_EQ(reportCount, 1);
  EXPECT_TRUE(Ember->CanPromoteCharacter());
  EXPECT_EQ(Ember->GetAcquisitionState(2), State::NEW);  // the player hasn't seen the promotion yet
  // From here on, promotions are compared with what the player has seen: 2 is now a duplicate and
  // 3 an upgrade.
  Characters->UpdateOldOwnedPromotionLevels();
  EXPECT_EQ(Ember->GetAcquisitionState(2), State::DUPLICATE);
  EXPECT_EQ(Ember->GetAcquisitionState(3), State::UPGRADE);
  EXPECT_EQ(Ember->GetConvertedLevel(State::UPGRADE, 3), 2);
  Ember->ActivatePromotion();
  EXPECT_EQ(Ember->ActivePromotionLevel(), 2);
  EXPECT_FALSE(Ember->CanPromoteCharacter());
  // A lower level than the owned one is ignored and not reported.
  Characters->UpdateOwnedCharacterPromotions({{"ember", 1}});
  EXPECT_EQ(reportCount, 1);
  EXPECT_EQ(Ember->PromotionOwned(), 2);
}

TEST_F(CharacterDataInfoTest, TheActivePromotionIsOwnedBeforeAnyAreListed) {
  Own(1, 0, 1, 1, 3);  // one star: most of the promotion doesn't count yet
  // A new facade has to learn of the promotion from the character's record alone, since no list of
  // owned promotions has come. The active level 3 makes 2 a duplicate.
  Begin();
  EXPECT_EQ(Ember->GetAcquisitionState(2), ECharacterPromotionAcquisitionState::DUPLICATE);
  EXPECT_EQ(Ember->AvailableBuffPromotionLevel(), 1);
  Ember->ActivatePromotion();
  EXPECT_EQ(Ember->ActivePromotionLevel(), 3);
}

// ---- Badges

TEST_F(CharacterDataInfoTest, BadgesCountPossibleCharacterUpgrades) {
  Client::TRegion region;
  region.Id = "harbour";
  const auto harbour = AddModel<GIRegion>(region);
  Client::TPotion potion;
  potion.Id = "potion";
  potion.ExperiencePoints = 10;
  AddModel<GIPotion>(potion);
  AddModel<GIRecipeUnlockCharacter>(RecipeFor<Client::TUnlockCharacterRecipe>("ember", "unlock", {{"", 10}}));
  auto quality = RecipeFor<Client::TUpgradeCharacterQualityRecipe>("ember", "quality", {{"piece_ember", 20}});
  quality.StartingQuality = 4;
  quality.TargetQuality = 5;
  AddModel<GIRecipeUpgradeCharacterQuality>(quality);
  Catalogue.OnListModelsReceived.Raise();
  // Set before the tree is created, because the character's node hangs below the node of a region.
  Ember->RegionData = harbour;
  CollectionNotificationBadgeNode collection(*Characters, CatalogueFacade, Facade);
  UnlockableCharactersBadgeNode unlockable(*Characters);
  // These references are used after every UpdateStructure, so that call has to keep the existing
  // nodes.
  auto& character = *collection.GetChildren().at(0)->GetChildren().at(0);
  auto& level = *character.GetChildren().back();
  const auto expect = [&](int32_t all, int32_t toUnlock, int32_t toLevel) {
    // The values are read only after both trees have been brought up to date with the player's
    // records.
    for (NotificationBadgeNode* node : {(NotificationBadgeNode*)&collection, (NotificationBadgeNode*)&unlockable}) {
      node->UpdateStructure();
    }
    EXPECT_EQ(collection.GetNotificationValue(), all);
    EXPECT_EQ(unlockable.GetNotificationValue(), toUnlock);
    EXPECT_EQ(level.GetNotificationValue(), toLevel);
  };
  Client::TListPlayerModelsResponse response;
  auto& drink = response.PlayerPotionListResponse->PlayerPotionList.emplace_back();
  drink.Id = "my_potion";
  drink.ItemId = "potion";
  drink.Quantity = 1;
  Receive(response);
  expect(0, 0, 0);
  OwnPieces(20);
  // The 20 pieces are more than the 10 needed to unlock the character.
  expect(1, 1, 0);
  Own(1, 0, 4);
  // The same 20 pieces now pay for the rank from quality 4 to 5, so the total stays 1 though
  // nothing is left to unlock.
  expect(1, 0, 0);  // a potion costs gold, too
  // Exactly the price of the potion: 10 points for 2 gold each at level 1.
  Facade.Currency.Gold = 20;
  expect(1, 0, 1);  // which counts on the character's own screens alone
  Characters->UpdateOwnedCharacterPromotions({{"ember", 2}});
  expect(2, 0, 1);
}

// ---- Strength

TEST_F(CharacterDataInfoTest, AttributesOfACharacterFollowItsGadgets) {
  // The player doesn't own the character yet, so there is nothing to update.
  EXPECT_EQ(Characters->UpdatePlayerCharacterAttributes("my_ember"), nullptr);
  Own(1);
  const auto strength = Ember->GetAttributes();
  // The update changes the existing object instead of making another, so whoever holds it sees the
  // new values. The gadget check below depends on that.
  EXPECT_EQ(Characters->UpdatePlayerCharacterAttributes("my_ember"), strength);
  Gadgets.Boosts[Battle::EStatBoostType::Attack] = Battle::CustomFloat(1, -1);
  Gadgets.OnGadgetEquipped.Raise(0, "ember", nullptr);
  EXPECT_EQ(strength->AttackGadgetTotalBoost(), Battle::CustomFloat(1, -1));
}

TEST_F(CharacterDataInfoTest, SortingComputesEachPowerOnce) {
  for (int32_t place = 0; place < 50; ++place) {
    Client::TCharacter character;
    character.Id = character.Name = "hero_" + std::to_string(place);
    character.ExperienceReference = "curve";
    AddModel<GICharacter>(character);
  }
  // Brings the new characters into the facade, which was created before them.
  Catalogue.OnListModelsReceived.Raise();
  LocalizationService texts;
  for (auto criteria : {ESortingCriteria::Default, ESortingCriteria::Power, ESortingCriteria::MaxPower}) {
    auto all = Characters->GetCharactersList();
    // Reset after the list is fetched, so that only requests made while sorting are counted.
    Gadgets.Requested = 0;
    CollectionSortingOptions::Order(criteria, all, {}, texts);
    // One request for each of the 50 heroes and ember. Asking again in each comparison would give
    // far more, so the powers have to be worked out before sorting.
    EXPECT_EQ(Gadgets.Requested, 51);
  }
}

}  // namespace
}  // namespace Quib
