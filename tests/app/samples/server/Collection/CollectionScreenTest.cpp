// Browsing the characters: by region, filter and order, into one of them and back.
#include <random>

#include "app/samples/server/Inventory.h"
#include "engine/ui/ScrollView.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Collection/Characters/CollectionItemViewModel.h"
#include "source/Features/Collection/Characters/CollectionRegionViewModel.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Collection/Filters/RosterFilterViewModel.h"
#include "source/Features/Gacha/PrizeCharUnlockOrchestrator.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/Crowd.h"
#include "tests/support/Leftovers.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Characters = CollectionFacade::Characters;
using Samples::Fault;

struct CollectionScreenTest : StartedGame {
  std::mt19937 Random{27};
  size_t Any(size_t count) { return Random() % count; }

  void Open() {
    Start();
    ASSERT_TRUE(GoHome());
    ASSERT_TRUE(App->FramesUntil([] { return !The<CollectionFacade>()->CachedFilterSets.Categories().empty(); }, 900));
    Tap("Heroes");
    Wait(1);
    ASSERT_TRUE(CanSee("COLLECTION"));
  }
  static Engine::ScrollView& List() {
    return *Engine::Scenes::FindAll<CollectionItemViewModel>().at(0)->Owner().FindAbove<Engine::ScrollView>();
  }
  // The names on the cards, from left to right and down.
  static std::vector<std::string> Cards() {
    std::map<std::pair<int32_t, int32_t>, std::string> names;
    for (const auto* card : Engine::Scenes::FindAll<CollectionItemViewModel>()) {
      const Engine::Vector3 position = card->Owner().LocalPosition();
      names[{-int32_t(position.Y), int32_t(position.X)}] = card->CharacterName;
    }
    std::vector<std::string> inOrder;
    for (const auto& [place, name] : names) inOrder.push_back(name);
    return inOrder;
  }
  static std::vector<std::string> NamesOf(const Characters& characters, size_t count) {
    std::vector<std::string> names;
    for (const auto& character : characters) {
      if (names.size() < count) names.push_back(GetLocalizedCharacterName(character->GameItem->Name()));
    }
    return names;
  }
};

TEST_F(CollectionScreenTest, LeavingACharacterReturnsToTheSamePlaceInTheList) {
  Crowd(Random).Gather(Server, 500);
  Open();
  const auto first = Cards();
  EXPECT_EQ(first, NamesOf(The<CollectionFacade>()->SortedCharactersCollection(), first.size()));
  for (int32_t drag = 0; drag < 5; ++drag) Swipe({640, 100}, {640, 500});
  Wait(3);
  const float place = List().Place().Y;
  const auto there = Cards();
  EXPECT_LT(place, 0.95f);
  EXPECT_NE(there, first);

  const auto name = std::ranges::find_if(there, &Hands::CanTap);
  ASSERT_NE(name, there.end());
  Tap(*name);
  Wait();
  ASSERT_TRUE(CanSee("COLLECTION_STATS") && CanRead(*name));
  const auto shown = The<CollectionFacade>()->GetSelectedCharacterInfo();
  Morvent::UIManager::Instance().ChangeState("POPUP_ADVANCED_CHARACTER_INFO", shown);
  Wait();
  PressBackKey();
  Wait();
  PressBackKey();
  Wait();
  ASSERT_TRUE(CanSee("COLLECTION"));
  EXPECT_FLOAT_EQ(List().Place().Y, place);
  EXPECT_EQ(Cards(), there);

  Tap("Home");
  ASSERT_TRUE(GoHome());
  Tap("Heroes");
  Wait();
  EXPECT_EQ(Cards(), first);
}

// After any tap the list must match the facade, and each button must show its state.
TEST_F(CollectionScreenTest, AfterRandomTapsTheButtonsMatchTheList) {
  Crowd(Random).Gather(Server, 60);
  Open();
  static constexpr const char* buttons[] = {
      "ALL",      "THE NORTH", "THE SOUTH", "Sort",      "Power",     "Name",     "Rarity",  "Best first", "Filter",
      "Filtered", "All",       "Type",      "Region",    "Theme",     "Race",     "Owned",   "Family",     "Locked",
      "Unlocked", "Attacker",  "Human",     "The north", "The court", "Defender", "Support", "Wild",       "Spirit"};
  const auto collection = The<CollectionFacade>();
  for (int32_t step = 0; step < 400; ++step) {
    const size_t choice = Any(std::size(buttons) + 3);
    const std::string button = choice < std::size(buttons) ? buttons[choice] : "";
    if (!button.empty()) {
      if (!CanTap(button)) continue;
      Tap(button);
    } else if (choice == std::size(buttons)) {
      Swipe({300, 300}, {300, float(Any(700))});
    } else {
      TapAt({float(40 + Any(780)), float(20 + Any(500))});  // may open a character
    }
    Wait(0.2f);
    if (CanSee("COLLECTION_STATS")) {
      for (const char* call : {"add", "remove"}) {
        if (Any(3) == 0)
          Server.InjectFault("/player/profile/" + std::string(call) + "FavoriteCharacter", Fault::Refused);
      }
      const char* const star = CanTap("Favorite") ? "Favorite" : "NoFavorite";
      if (CanTap(star)) Tap(star);
      Tap("Back");
      WaitForResponses();
      Server.ClearFaults();
      Wait(0.2f);
    }
    if (!CanSee("COLLECTION")) {  // a popup that shows where to find the character's pieces
      Morvent::UIManager::Instance().DisableLayer(1);
      Morvent::UIManager::Instance().ChangeState("COLLECTION");
      Wait(0.4f);
    }

    const std::string where = "step " + std::to_string(step) + " " + button;
    const Characters& listed = collection->SortedCharactersCollection();
    const auto cards = Cards();
    const auto names = NamesOf(listed, listed.size());
    EXPECT_FALSE(std::ranges::search(names, cards).empty() && !cards.empty()) << where;
    EXPECT_EQ(cards.empty(), listed.empty()) << where;
    const auto ofRegion = collection->GetCollectionList(collection->Region());
    for (const auto& name : listed) EXPECT_EQ(std::ranges::count(ofRegion, name), 1) << where;

    for (const auto* card : Engine::Scenes::FindAll<CollectionItemViewModel>()) {
      const std::string& id = card->CharacterGameItem->Id();
      EXPECT_EQ(card->IsFavorite, collection->IsCharacterFavorite(id)) << where << " " << id;
    }

    std::string selected;
    for (const auto* region : Engine::Scenes::FindAll<CollectionRegionViewModel>()) {
      if (region->IsSelected()) selected += region->RegionId() + ";";
    }
    EXPECT_EQ(selected, collection->Region() + ";") << where;
    size_t filters = 0;
    for (const auto& [category, values] : collection->CurrentAppliedFilters) filters += values.size();
    const auto panel = Engine::Scenes::FindAll<RosterFilterViewModel>().at(0);
    EXPECT_EQ(panel->ButtonLabel, filters > 0 ? "Filtered" : "Filter") << where;
    EXPECT_EQ(panel->AllToggle, filters == 0) << where;
    EXPECT_EQ(panel->NoResultsPanel, listed.empty()) << where;
    if (HasFailure()) return;
  }
}

TEST_F(CollectionScreenTest, ManyVisitsLeaveNothingBehind) {
  Open();
  const auto count = [] { return Engine::Scenes::FindAll<Engine::Component>(true).size(); };
  size_t second = 0;
  for (int32_t visit = 1; visit <= 12; ++visit) {
    for (const char* button : {"Filter", "Chief", "Back", "Home"}) {
      Tap(button);
      Wait(0.1f * float(visit));
    }
    ASSERT_TRUE(GoHome());
    if (visit == 2) second = count();
    if (visit == 12) break;
    Tap("Heroes");
    Wait();
  }
  EXPECT_LE(count(), second + 20);  // popups at home appear and disappear
}

TEST_F(CollectionScreenTest, ChangesOfACharacterAreShownAtOnce) {
  Open();
  const auto find = [](const char* name) {
    const auto cards = Engine::Scenes::FindAll<CollectionItemViewModel>();
    return *std::ranges::find_if(cards, [&](const auto* card) { return card->CharacterName == name; });
  };
  EXPECT_EQ(find("Wall")->PiecesDescription, "4/10");
  EXPECT_FALSE(find("Wall")->CanRankUp || find("Wall")->IsFavorite);
  for (const auto owned = Server.Player().Of<Samples::Inventory>();
       auto& piece : owned->Items.PlayerCharacterPieceListResponse->PlayerCharacterPieceList) {
    if (piece.ItemId == "piece_wall") piece.Quantity = 10;
  }
  The<InventoryFacade>()->UpdatePlayerModels({});
  The<CollectionFacade>()->UpdateCharacterFavoriteStatus("wall", true);
  WaitForResponses();
  Wait(1);
  EXPECT_EQ(find("Wall")->PiecesDescription, "10/10");
  EXPECT_TRUE(find("Wall")->CanRankUp && find("Wall")->IsFavorite);
  EXPECT_EQ(find("Wall")->CanUpgradeNotification.Value().size(), 1u);

  EXPECT_TRUE(find("Ember")->CanUnlock && CanRead("5/24"));
  ASSERT_TRUE(The<PrizeCharUnlockOrchestrator>()->Unlock("ember"));
  WaitForResponses();
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Continue"); }));  // the new character is celebrated
  Tap("Continue");
  Wait(1);
  Locator().Resolve<BackButtonFacade>()->GoHome();
  ASSERT_TRUE(GoHome());
  Tap("Heroes");
  Wait(1);
  EXPECT_TRUE(find("Ember")->Unlocked && CanRead("6/24"));
}

TEST_F(CollectionScreenTest, ARecycledCardShowsNothingOfThePreviousCharacter) {
  for (const auto owned = Server.Player().Of<Samples::Inventory>();
       auto& character : owned->Items.PlayerCharacterListResponse->PlayerCharacterList) {
    if (character.ItemId == "chief") character.Quality = int16_t(29);
  }
  Open();
  const auto who = [](const char* id) { return The<CharacterFacade>()->GetCharacterByGameItemId(id); };
  for (const auto& [before, now] : {std::pair("chief", "frost"), {"frost", "ember"}, {"ember", "sage"}}) {
    EXPECT_EQ(Leftovers<CollectionItemViewModel>(who(before), who(now)), "") << before << " " << now;
  }
  EXPECT_EQ(Leftovers<CollectionItemViewModel>(who("sage"), {}), "");
  auto& card = Engine::SceneObject::Create("card").Add<CollectionItemViewModel>();
  card.UpdateIfDirty(who("chief"));
  EXPECT_EQ(card.PiecesDescription, "Max rank");
  EXPECT_FALSE(card.CanRankUp);
}

}  // namespace
}  // namespace Quib
