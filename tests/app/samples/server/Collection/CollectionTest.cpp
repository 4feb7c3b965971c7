#include "source/Features/Collection/CollectionFacade.h"

#include <random>

#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Inventory.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Features/LiveOps/ToonTagsEvent.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "tests/support/Crowd.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Characters = CollectionFacade::Characters;
using Filters = RosterFilterSets::Selection;

struct CollectionTest : StartedGame {
  std::mt19937 Random{500};
  int32_t Any(int32_t from, int32_t to) { return from + int32_t(Random() % uint32_t(to - from + 1)); }

  static Engine::Ref<CharacterFacade> All() { return Locator().Resolve<CharacterFacade>(); }
  static Engine::Ref<CollectionFacade> Collection() { return Locator().Resolve<CollectionFacade>(); }

  static std::string Ids(const Characters& characters) {
    std::string ids;
    for (const auto& character : characters) ids += character->GameItemId() + " ";
    return ids;
  }
};

// ---- 500 characters

struct CrowdTest : CollectionTest {
  Crowd Heroes{Random};

  Filters AnyFilters() {
    Filters filters;
    for (const auto& [id, values] : Collection()->CachedFilterSets.Categories()) {
      if (values.empty() || Any(0, 2) > 0) continue;
      for (int32_t count = Any(1, 3); count > 0; --count) {
        filters[id].insert(values[size_t(Any(0, int32_t(values.size()) - 1))]);
      }
    }
    return filters;
  }
  bool Has(const CharacterDataInfo& character, const std::string& value) {
    if (value == RosterFilterSets::UNLOCKED_ID) return character.Unlocked();
    if (value == RosterFilterSets::LOCKED_ID) return !character.Unlocked();
    if (value == RosterFilterSets::FAMILY_TAG + character.GetFamilyName()) return true;
    std::vector<ToonTagsEventInfo> marks;
    Locator().Resolve<LiveOpsEventFacade>()->GetEventInfosByCharacterHashIdNonAlloc(character.GameItemId(), marks);
    return Heroes.TagsOf[character.GameItemId()].contains(value) ||
           std::ranges::any_of(marks, [&](const auto& mark) { return mark.Title == value; });
  }
  bool Passes(const CharacterDataInfo& character, const Filters& filters) {
    return std::ranges::all_of(filters, [&](const auto& category) {
      return std::ranges::any_of(category.second, [&](const std::string& value) { return Has(character, value); });
    });
  }

  // Returns the values by which this order sorts characters, the most important first.
  static std::vector<double> KeysOf(ESortingCriteria criteria, CharacterDataInfo& character) {
    const auto strength = character.GetAttributes();
    const bool isOwned = character.Unlocked();
    const double power = strength->Power(), rarity = double(character.GameItem->Rarity());
    const double group = isOwned ? 2 : character.CanUnlock() ? 1 : 0;
    const bool isFavorite = Collection()->IsCharacterFavorite(character.GameItemId());
    switch (criteria) {
      case ESortingCriteria::Default:
        return {group + (isFavorite ? 3 : 0), isFavorite ? 0 : power};
      case ESortingCriteria::Power:
        return {group, power, rarity};
      case ESortingCriteria::Rank:
        return {group, isOwned ? character.Quality() : -1., rarity};
      case ESortingCriteria::LevelUp:
        return {group, double(character.Level()), power};
      case ESortingCriteria::TuneUp:
        return {group, isOwned ? character.Evolution() : -1., power};
      case ESortingCriteria::Rarity:
        return {group, rarity};
      case ESortingCriteria::Alphanumeric:
        return {group};
      case ESortingCriteria::MaxPower:
        return {double(strength->MaxPower()), rarity};
      case ESortingCriteria::RankUpProgress:
        return {group, character.GetRankUpPercentage(), -double(character.PiecesNeeded()), rarity};
      case ESortingCriteria::CharacterPromotion:
        return {group,
                double(character.IsPromotionReady()),
                double(character.PromotionOwned()),
                double(character.PromotionBuffing()),
                power,
                rarity};
    }
    return {};
  }
  void ExpectToShowWhatEachOneSays() {
    const Characters all = Collection()->GetCollectionList("");
    ASSERT_EQ(all.size(), 500u);
    size_t values = 0;
    for (const auto& category : Collection()->CachedFilterSets.Categories()) values += category.Values.size();
    ASSERT_GT(values, 20u);  // includes the tags of the battle data
    for (int32_t round = 0; round < 60; ++round) {
      const auto criteria = ESortingCriteria(round % 10);
      const Filters filters = Collection()->CurrentAppliedFilters = round < 10 ? Filters() : AnyFilters();
      Collection()->SetSortingMode(criteria, true);
      Characters expected;
      std::ranges::copy_if(all, std::back_inserter(expected),
                           [&](const auto& character) { return Passes(*character, filters); });
      std::ranges::stable_sort(expected, std::greater(),
                               [&](const auto& character) { return KeysOf(criteria, *character); });
      if (criteria == ESortingCriteria::Alphanumeric) {  // the order by name has its own test
        Characters shown = Collection()->SortedCharactersCollection();
        EXPECT_TRUE(std::ranges::is_permutation(shown, expected));
        EXPECT_TRUE(std::ranges::is_sorted(shown, std::greater(),
                                           [&](const auto& character) { return KeysOf(criteria, *character); }));
      } else {
        EXPECT_EQ(Ids(Collection()->SortedCharactersCollection()), Ids(expected)) << Engine::EnumName(criteria);
      }

      const auto useful = Collection()->CachedFilterSets.GetUsefulValues(all, filters);
      for (const auto& [id, values] : Collection()->CachedFilterSets.Categories()) {
        for (const std::string& value : values) {
          Filters tried = filters;
          tried[id] = {value};
          EXPECT_EQ(useful.contains(value),
                    std::ranges::any_of(all, [&](const auto& character) { return Passes(*character, tried); }))
              << value;
        }
      }
      if (HasFailure()) return;
    }
  }
};

TEST_F(CrowdTest, FiltersAndOrdersMatchTheCharactersEvenAfterAnUnlock) {
  Heroes.Gather(Server, 500);
  Start();
  ASSERT_TRUE(GoHome());
  ASSERT_TRUE(App->FramesUntil([] { return !Collection()->CachedFilterSets.Categories().empty(); }, 600));
  for (int32_t count = 0; count < 20; ++count) {
    Collection()->UpdateCharacterFavoriteStatus("hero_" + std::to_string(Any(30, 499)), true);
  }
  ExpectToShowWhatEachOneSays();

  const Characters all = All()->GetCharactersList();
  const auto next = std::ranges::find_if(all, &CharacterDataInfo::CanUnlock);
  ASSERT_NE(next, all.end());
  ASSERT_TRUE(Locator().Resolve<InventoryFacade>()->UnlockCharacter((*next)->GameItemId()));
  ASSERT_TRUE(App->FramesUntil([&] { return (*next)->Unlocked(); }));
  ExpectToShowWhatEachOneSays();
}

TEST_F(CrowdTest, AnUnobtainableCharacterIsListedFromTheFirstPieceOn) {
  Heroes.Gather(Server, 60);
  std::string id;
  // Sets the number of pieces of a character that the player doesn't own. The character must have tags.
  const auto setPieces = [&](int32_t quantity) {
    const auto inventory = Server.Player().Of<Samples::Inventory>();
    const auto& owned = inventory->Items.PlayerCharacterListResponse->PlayerCharacterList;
    for (auto& piece : inventory->Items.PlayerCharacterPieceListResponse->PlayerCharacterPieceList) {
      const std::string whose = piece.ItemId.substr(6);
      const bool isOwn = std::ranges::count(owned, whose, &Client::TPlayerCharacter::ItemId) > 0;
      if (id.empty() && !isOwn && !Heroes.TagsOf[whose].empty()) id = whose;
      if (whose == id) piece.Quantity = quantity;
    }
  };
  setPieces(0);
  ASSERT_NE(id, "");
  for (const auto catalogue = Server.World().Of<Samples::Catalogue>();
       auto& record : catalogue->Models.CharacterListResponse->CharacterList) {
    if (record.Id == id) record.IsUncollectable = true;
  }
  Start();
  ASSERT_TRUE(GoHome());
  App->Frames(100);  // loads the battle data, one character per frame
  const auto hero = All()->GetCharacterByGameItemId(id);
  auto isFound = [&] {
    Collection()->CurrentAppliedFilters = {{"", {*Heroes.TagsOf[id].begin()}}};
    Collection()->ApplyFilters();
    return std::ranges::count(Collection()->SortedCharactersCollection(), hero) == 1;
  };
  EXPECT_FALSE(isFound());
  setPieces(1);
  Locator().Resolve<InventoryFacade>()->UpdatePlayerModels({});
  ASSERT_TRUE(App->FramesUntil([&] { return hero->Pieces() == 1; }));
  EXPECT_TRUE(isFound());
}

TEST_F(CollectionTest, ANewCatalogueAddsCharactersAndFilters) {
  Start();
  ASSERT_TRUE(GoHome());
  auto isRead = [] { return !Collection()->CachedFilterSets.Categories().empty(); };
  Collection()->SetSortingMode(ESortingCriteria::Rarity, true);  // a screen may ask before the filters are known
  EXPECT_EQ(Collection()->SortedCharactersCollection().size(), All()->GetCharactersList().size());
  ASSERT_TRUE(App->FramesUntil(isRead));
  int32_t reportCount = 0;
  Collection()->OnFiltersRefresh.Add([&] { ++reportCount; });
  const auto chief = All()->GetCharacterByGameItemId("chief");
  const size_t before = Collection()->GetCollectionList("").size();

  Client::TCharacter stranger;
  stranger.Id = stranger.Name = "stranger";
  auto catalogue = Service<GameItemService>();
  catalogue->AddClientSideGameItem(MakeItem<GICharacter>(stranger));
  catalogue->OnListModelsReceived.Raise();
  EXPECT_EQ(reportCount, 1);
  EXPECT_EQ(Collection()->GetCollectionList("").size(), before + 1);
  EXPECT_EQ(All()->GetCharacterByGameItemId("chief"), chief);
  EXPECT_EQ(All()->GetCharacterByGameItemId("stranger")->GetCostForXpUpgrade(100), 0);  // without cost data
}

// ---- Favourites

TEST_F(CollectionTest, FavouritesComeFirstAndARefusedOneIsRemoved) {
  Start();
  ASSERT_TRUE(GoHome());
  int32_t reportCount = 0;
  Collection()->CharacterFavoriteStateChangedEvent.Add([&] { ++reportCount; });
  auto first = [&] {
    Collection()->SetSortingMode(ESortingCriteria::Default, true);
    return Collection()->SortedCharactersCollection()[0]->GameItemId();
  };
  const std::string strongest = first();
  Server.InjectFault("/player/profile/addFavoriteCharacter", Samples::Fault::Refused);
  Collection()->UpdateCharacterFavoriteStatus("wall", true);
  EXPECT_EQ(first(), "wall");
  ASSERT_TRUE(App->FramesUntil([&] { return reportCount == 1; }));
  EXPECT_EQ(first(), strongest);

  Collection()->UpdateCharacterFavoriteStatus("wall", true);
  ASSERT_TRUE(App->FramesUntil([&] { return reportCount == 2; }));
  Start();
  ASSERT_TRUE(GoHome());
  EXPECT_EQ(first(), "wall");
}

TEST_F(CollectionTest, AfterRefusalsTheServersFavouritesApply) {
  Start();
  ASSERT_TRUE(GoHome());
  int32_t reportCount = 0;
  Collection()->CharacterFavoriteStateChangedEvent.Add([&] { ++reportCount; });
  Server.InjectFault("/player/profile/", Samples::Fault::Refused, 2);
  Collection()->UpdateCharacterFavoriteStatus("wall", true);
  Collection()->UpdateCharacterFavoriteStatus("wall", false);
  ASSERT_TRUE(App->FramesUntil([&] { return reportCount == 2; }));
  EXPECT_FALSE(Collection()->IsCharacterFavorite("wall"));
}

// ---- The selected character

TEST_F(CollectionTest, GoingBackShowsThePreviousCharacter) {
  Start();
  ASSERT_TRUE(GoHome());
  auto visit = [&](const char* screen) {
    Morvent::UIManager::Instance().ChangeState(screen);
    App->Frames(10);
  };
  visit("COLLECTION");
  EXPECT_FALSE(Collection()->SelectCharacter("nobody"));
  EXPECT_TRUE(Collection()->SelectCharacter("chief"));
  visit("COLLECTION_STATS");
  visit("SHOP");
  Collection()->SelectCharacterByName("wall");
  Locator().Resolve<BackButtonFacade>()->GoBack();
  App->Frames(10);
  EXPECT_EQ(Collection()->GetSelectedCharacterInfo()->GameItemId(), "chief");

  // From there the player opens the evolution or the gadgets, and then another hero that a popup names.
  for (const char* screen : {"CHARACTER_EVOLUTION", "GADGETS_INVENTORY"}) {
    SCOPED_TRACE(screen);
    visit(screen);
    Collection()->SelectCharacter("wall");
    Morvent::UIManager::Instance().ChangeState("COLLECTION_STATS", std::string("wall"));
    App->Frames(10);
    EXPECT_EQ(Collection()->GetSelectedCharacterInfo()->GameItemId(), "wall");
    Locator().Resolve<BackButtonFacade>()->GoBack();
    App->Frames(10);
    EXPECT_EQ(Collection()->GetSelectedCharacterInfo()->GameItemId(), "chief");
  }
}

}  // namespace
}  // namespace Quib
