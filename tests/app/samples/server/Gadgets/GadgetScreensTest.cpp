// Giving gadgets to a character by taps: equipping them, taking them from another character, marking them, and
// everything that the screen shows about them.
#include <random>

#include "app/samples/server/Gadgets.h"
#include "app/samples/server/Inventory.h"
#include "engine/render/Texture.h"
#include "engine/ui/UiRect.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Gadgets/Details/GadgetSetTooltipViewModel.h"
#include "source/Features/Gadgets/Details/GadgetStatsDetailsViewModel.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Gadgets/Inventory/EquippedGadgetsViewModel.h"
#include "source/Features/Gadgets/Inventory/GadgetChoice.h"
#include "source/Features/Gadgets/Inventory/GadgetsInventoryViewModel.h"
#include "source/Features/Gadgets/Lists/GadgetItemViewModel.h"
#include "source/Features/Gadgets/Lists/GadgetMenus.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIGadgetRarity.h"
#include "source/Game/Catalogue/Models/GIGadgetSet.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"
#include "source/Game/TopBar/TopBarPreviewFacade.h"
#include "tests/support/Leftovers.h"
#include "tests/support/RandomLives.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Client::TEBlockedReason;
using Morvent::UIManager;
using Samples::Fault;
using Gadget = GadgetService::Gadget;

constexpr const char* _packages = "/gadgets/updatePlayerGadgets";

struct GadgetScreensTest : StartedGame {
  // The player has `copies` more of each gadget in the sample, at the levels 2, 3 and so on, and enough to pay with.
  void Start(int32_t copies = 0) {
    {
      const auto owned = Server.Player().Of<Samples::PlayerGadgets>();
      const auto all = owned->All;
      for (int32_t level = 2; level < copies + 2; ++level) {
        for (Client::TPlayerGadget gadget : all) {
          gadget.PlayerGadgetId = gadget.PlayerGadgetId + "_" + std::to_string(level);
          gadget.Level = level;
          owned->All.push_back(gadget);
        }
      }
    }
    {
      const auto owned = Server.Player().Of<Samples::Inventory>();
      for (auto& gold : owned->Items.PlayerCurrencyListResponse->PlayerCurrencyList) gold.Quantity = 100'000;
      for (auto& iron : owned->Items.PlayerMaterialListResponse->PlayerMaterialList) iron.Quantity = 10'000;
    }
    StartedGame::Start();
    ASSERT_TRUE(GoHome());
    ASSERT_TRUE(App->FramesUntil([] { return The<GadgetService>()->IsListGadgetsRequestDone; }));
  }
  static void Open(const std::string& character = "chief") {
    The<CollectionFacade>()->SelectCharacter(character);
    UIManager::Instance().ChangeState("GADGETS_INVENTORY");
    Wait();
  }
  static void OpenAll(const std::string& character = "chief") {
    Open(character);
    Tap("Show all");
    Wait();
  }
  template <class T>
  static T& Part(const char* name = "") {  // returns the part with that name on the screen with all gadgets
    static Engine::Ref<GadgetsInventoryViewModel> screen;
    if (!screen) screen = *Engine::Scenes::FindAll<GadgetsInventoryViewModel>(true).at(0);
    for (T* part : screen->Owner().FindAllBelow<T>(true)) {
      if (!*name || part->Owner().Name == name) return *part;
    }
    throw Engine::MissingError(name);
  }
  static Gadget OwnGadget(const std::string& id) { return The<GadgetService>()->GetPlayerGadget(id); }
  static std::vector<Gadget> Listed() {
    std::vector<Gadget> gadgets;
    const Engine::Any all = Part<GadgetsInventoryViewModel>().PlayerGadgets->Elements;
    for (size_t i = 0; i < all.Count(); ++i) gadgets.push_back(all[i].Share<PlayerItemGadget>());
    return gadgets;
  }
  static std::string Ids() {
    std::string ids;
    for (const Gadget& gadget : Listed()) ids += gadget->PlayerItemId.substr(10) + " ";
    return ids;
  }
};

TEST_F(GadgetScreensTest, ACharacterCanBeEquippedByTapsFromHome) {
  Start();
  Tap("Heroes");
  Wait(1);
  Tap("Chief");
  Wait(1);
  Tap("Gadgets");
  Wait();
  EXPECT_TRUE(CanRead("No gadgets equipped yet."));
  Tap("Slot2");  // an empty slot
  Wait();
  ASSERT_TRUE(CanSee("GADGETS_INVENTORY"));
  Tap("Show all");
  Wait();
  Tap("ListedGadget");
  Wait();
  const std::string first = Part<GadgetChoice>().Gadget;
  Tap("Equip");
  Wait();
  EXPECT_EQ(OwnGadget(first)->EquippedByCharacter, "chief");
  EXPECT_EQ(Part<GadgetChoice>().Slot, 1);  // the next slot is selected
  EXPECT_FALSE(CanTap("Equip"));
  Tap("Recycle");
  Wait();
  EXPECT_TRUE(CanSee("GADGETS_RECYCLE"));
  Tap("Back");
  Wait();
  EXPECT_TRUE(CanSee("GADGETS_INVENTORY"));
  PressBackKey();
  EXPECT_TRUE(App->FramesUntil([] { return CanSee("COLLECTION_STATS") && CanRead("1/4"); })) << Texts();
  EXPECT_FALSE(CanRead("No gadgets equipped yet."));
  WaitForResponses();
  EXPECT_EQ(Server.Count(_packages), 1);  // leaving the screen sends all changes

  // Other pages of the character don't change the gadgets.
  Tap("Skills");
  Wait();
  Tap("Gadgets");
  Wait();
  EXPECT_TRUE(CanRead("1/4"));
  Tap("Slot1");
  Wait();
  EXPECT_TRUE(CanSee("COLLECTION_STATS"));  // tapping a used slot doesn't open the selection
}

TEST_F(GadgetScreensTest, TheScrapIsShownOnceTheGadgetsAreLoaded) {
  for (const char* screen : {"GADGETS_INVENTORY", "GADGETS_RECYCLE"}) {
    SCOPED_TRACE(screen);
    Server.InjectFault("/gadgets/listPlayerGadgets", Fault::Refused, 100);
    StartedGame::Start();
    ASSERT_TRUE(GoHome());
    UIManager::Instance().ChangeState(screen);
    Wait();
    EXPECT_TRUE(The<TopBarPreviewFacade>()->HeldPlaces()->Items.empty());
    Server.ClearFaults();
    Play(11);  // then the list is requested again
    EXPECT_EQ(The<TopBarPreviewFacade>()->HeldPlaces()->Items.size(), 1u);
  }
}

TEST_F(GadgetScreensTest, RemovingGadgetsIsPaidAfterConfirmation) {
  Start();
  The<GadgetService>()->Equip(0, "my_gadget_1", "chief");
  The<GadgetService>()->Equip(2, "my_gadget_2", "judge");
  OpenAll();
  Tap("Slot1");
  Wait();
  Tap("Remove");
  Wait();
  EXPECT_TRUE(CanRead("Remove this gadget?"));
  PressBackKey();
  Wait();
  EXPECT_TRUE(CanSee("GADGETS_INVENTORY"));
  EXPECT_EQ(OwnGadget("my_gadget_1")->EquippedByCharacter, "chief");

  // The judge's gadget replaces the chief's, so both removals have to be paid.
  Tap("Show equipped");
  Wait();
  Part<GadgetChoice>().PickGadget(OwnGadget("my_gadget_2"));
  Wait();
  EXPECT_EQ(Part<GadgetStatsDetailsViewModel>("Picked").CostToSwitch, 10);
  Tap("Swap");
  Wait();
  Tap("Confirm");
  Wait();
  EXPECT_EQ(OwnGadget("my_gadget_1")->EquippedByCharacter, "");
  EXPECT_EQ(OwnGadget("my_gadget_2")->EquippedByCharacter, "chief");
  EXPECT_EQ(OwnGadget("my_gadget_2")->EquippedSlot, 0);

  // In an empty slot only the judge's gadget has to be paid for.
  The<GadgetService>()->Equip(1, "my_gadget_4", "judge");
  Part<GadgetChoice>().PickSlot(3);
  Part<GadgetChoice>().PickGadget(OwnGadget("my_gadget_4"));
  Wait();
  EXPECT_EQ(Part<GadgetStatsDetailsViewModel>("Picked").CostToSwitch, 5);
  Tap("Swap");
  Wait();
  Tap("Confirm");
  Wait();
  EXPECT_EQ(OwnGadget("my_gadget_4")->EquippedSlot, 3);
  WaitForResponses();

  // Gadgets of two rarities cost different items.
  The<GadgetService>()->Equip(1, "my_gadget_epic", "judge");  // this one is epic
  Part<GadgetChoice>().PickSlot(0);
  Part<GadgetChoice>().PickGadget(OwnGadget("my_gadget_epic"));
  Wait();
  const auto& picked = Part<GadgetStatsDetailsViewModel>("Picked");
  EXPECT_TRUE(picked.CostToSwitch == 5 && picked.OtherCostToSwitch == 5);
  EXPECT_NE(picked.PayToUnequipIcon.Value(), picked.OtherPayToSwitchIcon.Value());

  // Without enough gold the player is shown where to get it.
  for (auto& gold : Server.Player().Of<Samples::Inventory>()->Items.PlayerCurrencyListResponse->PlayerCurrencyList) {
    gold.Quantity = 2;
  }
  The<InventoryFacade>()->UpdatePlayerModels({});
  WaitForResponses();
  Tap("Slot1");
  Wait();
  Tap("Remove");
  Wait();
  EXPECT_TRUE(Shows("FIND_RESOURCES"));
  EXPECT_EQ(OwnGadget("my_gadget_2")->EquippedByCharacter, "chief");
}

TEST_F(GadgetScreensTest, TheListFollowsTheSelectedSetFavouritesAndOrder) {
  Start();
  The<GadgetService>()->Equip(0, "my_gadget_1", "judge");
  Open();
  auto& screen = Part<GadgetsInventoryViewModel>();
  EXPECT_TRUE(screen.ShowFullGadgetSetPanel);
  EXPECT_EQ(screen.AllButtonAmount, 8);
  Tap("LargeSet");  // the set with the most gadgets: the lightning, with the fury that is based on it
  Wait();
  EXPECT_TRUE(CanRead("Lightning") && CanRead("Find more"));
  EXPECT_EQ(Listed().size(), 6u);
  Tap("ListedSet");
  Wait();
  EXPECT_FALSE(CanRead("Find more"));  // shown only once
  EXPECT_EQ(Listed().size(), 6u);
  Tap("All");
  Wait();
  EXPECT_EQ(Listed().size(), 8u);
  Tap("Show equipped");
  Wait();
  EXPECT_EQ(Listed().size(), 9u);

  // The direction only matters after an order was selected.
  const std::string bestFirst = Ids();
  Tap("Sort");
  Wait(0.1f);
  Tap("Best first");
  Wait();
  EXPECT_EQ(Ids(), bestFirst);
  Tap("Rarity");
  Wait();
  EXPECT_EQ(The<GadgetService>()->GetGadgetRarityById(Listed()[0]->GadgetRarityId)->Rank(), 1);
  EXPECT_TRUE(CanTap("Rarity"));

  // A gadget can be marked as a favourite, and unmarked.
  Tap("Show equipped");
  Wait();
  Tap("ListedGadget");
  Wait();
  const std::string id = Part<GadgetChoice>().Gadget;
  EXPECT_FALSE(OwnGadget(id)->IsNew);
  Tap("Favorite");
  Wait();
  EXPECT_TRUE(OwnGadget(id)->IsFavorite);
  Tap("Favorite");
  Wait();
  EXPECT_FALSE(OwnGadget(id)->IsFavorite);

  EXPECT_EQ(Leftovers<GadgetItemViewModel>(OwnGadget("my_gadget_8"), OwnGadget("my_gadget_1")), "");
  EXPECT_EQ(Leftovers<GadgetItemViewModel>(OwnGadget("my_gadget_8"), std::string()), "");

  // The screen forgets the chosen set and order.
  UIManager::Instance().ChangeState("HOME");
  Wait();
  Open();
  EXPECT_TRUE(Part<GadgetsInventoryViewModel>().ShowFullGadgetSetPanel && CanTap("Level"));
  EXPECT_EQ(Part<GadgetsInventoryViewModel>().AllButtonAmount, 8);
}

TEST_F(GadgetScreensTest, GadgetsOfBusyCharactersCannotBeTaken) {
  Start();
  const auto gadgets = The<GadgetService>();
  gadgets->Equip(0, "my_gadget_1", "chief");
  gadgets->Equip(0, "my_gadget_2", "judge");
  OpenAll();
  Tap("Show equipped");
  auto& worn = Part<GadgetStatsDetailsViewModel>("Worn");
  auto& picked = Part<GadgetStatsDetailsViewModel>("Picked");
  const auto actions = [](const GadgetStatsDetailsViewModel& panel) {
    return std::string(panel.ShowEquipButton ? "equip " : "") + (panel.ShowRemoveButton ? "remove " : "") +
           (panel.ShowRemoveAndEquipButton ? "swap " : "") +
           (panel.ShowBlockedGadgetMessage ? panel.GadgetBlockDescription.Value() : "");
  };
  const auto reported = [&](const char* blocked, const char* id) {
    gadgets->UnblockAllToons(TEBlockedReason::BRAWL);
    if (*blocked) gadgets->BlockToons({blocked}, TEBlockedReason::BRAWL);
    Part<GadgetChoice>().PickSlot(0);
    Part<GadgetChoice>().PickGadget(OwnGadget(id));
    Wait(0.1f);
    return actions(worn) + "| " + actions(picked);
  };
  EXPECT_EQ(reported("", "my_gadget_2"), "remove | swap ");
  EXPECT_EQ(reported("judge", "my_gadget_2"), "remove | The hero wearing it is busy.");
  EXPECT_EQ(reported("judge", "my_gadget_3"), "remove | swap ");
  EXPECT_EQ(reported("chief", "my_gadget_3"), "Chief is busy.| Chief is busy.");
  Tap("WhyBlocked");
  Wait();
  EXPECT_TRUE(CanSee("GADGETS_BLOCK_SYSTEM_POPUP"));
}

TEST_F(GadgetScreensTest, ManyVisitsLeaveNothingBehind) {
  Start(2);
  const auto count = [] { return Engine::Scenes::FindAll<Engine::Component>(true).size(); };
  size_t second = 0;
  for (int32_t visit = 1; visit <= 20; ++visit) {
    OpenAll(visit % 2 == 0 ? "judge" : "chief");
    Tap("ListedGadget");
    Tap("ListedSet");
    Wait();
    UIManager::Instance().ChangeState("COLLECTION_STATS");
    Wait();
    if (visit == 2) second = count();
  }
  EXPECT_EQ(count(), second);
}

// Even if the server sends wrong slots, all four gadgets must be shown.
TEST(GadgetChoiceTest, EachEquippedGadgetHasItsOwnSlot) {
  const auto places = [](std::vector<int32_t> sentSlots) {
    GadgetService::Gadgets worn;
    for (const int32_t slot : sentSlots) {
      Client::TPlayerGadget record;
      record.PlayerGadgetId = std::to_string(worn.size());
      record.EquippedSlot = slot;
      worn.push_back(std::make_shared<PlayerItemGadget>(record, ""));
    }
    std::string found;
    for (const auto& gadget : GadgetChoice::Arrange(worn)) found += gadget ? gadget->PlayerItemId : "-";
    return found;
  };
  EXPECT_EQ(places({2, 2}), "1-0-");
  EXPECT_EQ(places({7, -3, -1}), "12-0");
  EXPECT_EQ(places({3, 3, 3, 3, 3}), "1230");
}

// ---- Random taps

struct RandomGadgetsTest : GadgetScreensTest {
  std::mt19937 Random;

  size_t Any(size_t count) { return Random() % count; }

  void TapSomething() {
    static const std::vector<std::string> actionButtons{"Confirm",  "Equip",    "Swap",    "Remove",
                                                        "Favorite", "Level up", "Continue"};
    static const std::vector<std::string> views{"ListedGadget", "ListedGadget", "ListedGadget", "ListedSet", "LargeSet",
                                                "All",          "Every",        "More",         "Slot1",     "Slot2",
                                                "Slot3",        "Slot4",        "ShowWorn",     "Sort",      "ByRarity",
                                                "ByNew",        "BestFirst",    "Cancel",       "Find"};
    static constexpr Fault faults[] = {Fault::Refused, Fault::Fails, Fault::Broken, Fault::Garbled};
    if (Any(20) == 0) Server.InjectFault(_packages, faults[Any(4)]);
    if (Any(12) == 0) return PressBackKey();
    if (Any(6) == 0) return TapAt({float(Any(1280)), float(100 + Any(620))});
    for (int32_t chance = 0; chance < 10; ++chance) {
      const auto& targets = Any(4) != 0 ? actionButtons : views;
      const auto positions = Kestrix::Pandrel::TargetFinder::Places(targets[Any(targets.size())]);
      if (!positions.empty()) return TapAt(positions[Any(positions.size())]);
    }
  }
  // Returns to the gadgets of a character from wherever the last tap has led.
  void Return() {
    static const std::string heroes[] = {"chief", "judge", "mend"};
    App->FramesUntil([frame = 0]() mutable {
      for (const char* button : {"OK", "Retry"}) {
        if (++frame % 5 == 0 && CanTap(button)) Touch(button);
      }
      return !CanRead("OK") && !CanRead("Retry") && !Shows("BLOCKER") && !Shows("BLOCKER_LOADING");
    });
    const std::string popup = UIManagerUtils::GetActiveStateOnLayer(1);
    if (!popup.starts_with("GADGETS")) UIManager::Instance().DisableLayer(1);  // other popups have their own tests
    if (Shows("GADGETS_INVENTORY")) return;
    ASSERT_TRUE(GoHome());  // a lost response may restart the game
    Open(heroes[Any(3)]);
  }
  static bool IsClosing(const char* name) {
    const auto& panel = Part<GadgetStatsDetailsViewModel>(name);
    return panel.IsOpen && panel.OutAnimationState;
  }
  static void Check();
};

// Compares each part of the screen with the results of simple loops over the player's gadgets.
void RandomGadgetsTest::Check() {
  const auto gadgets = The<GadgetService>();
  const auto& screen = Part<GadgetsInventoryViewModel>();
  const auto& choice = Part<GadgetChoice>();
  const std::string hero = The<CollectionFacade>()->GetSelectedCharacterInfo()->GameItemId();
  const std::string set = choice.Set;
  const auto baseOf = [&](const Gadget& gadget) {
    const auto own = gadgets->GetGadgetSetById(gadget->GadgetSetId);
    return own->HasBaseSet() ? own->BaseSetId() : own->Id();
  };
  std::map<std::string, int32_t> amounts;
  std::set<Gadget> listed;
  std::map<int32_t, Gadget> worn;
  int32_t all = 0, growing = 0;
  for (const Gadget& gadget : gadgets->GetPlayerGadgets()) {
    if (gadget->EquippedByCharacter == hero) worn[gadget->EquippedSlot] = gadget;
    growing += gadget->EquippedByCharacter == hero && gadgets->CanLevelUp(gadget);
    if (!gadget->EquippedByCharacter.empty() && !screen.ShowEquippedGadgets) continue;
    ++all;
    ++amounts[baseOf(gadget)];
    if (set.empty() || baseOf(gadget) == set) listed.insert(gadget);
  }
  const auto found = Listed();
  EXPECT_EQ(std::set<Gadget>(found.begin(), found.end()), listed);
  EXPECT_EQ(found.size(), listed.size());
  EXPECT_EQ(screen.AllButtonAmount, all);
  EXPECT_EQ(screen.ShowNoGadgetsMessage, listed.empty() && !choice.IsChoosingSet);
  for (const auto& entry : screen.GadgetSetList.Value()) EXPECT_EQ(entry.GadgetsAmount, amounts[entry.GadgetSetId]);

  for (const char* name : {"Slot1", "Slot2", "Slot3", "Slot4"}) {
    const auto& slot = Part<GadgetSlotViewModel>(name);
    const int32_t place = name[4] - '1';
    EXPECT_EQ(slot.IsActiveGadget, worn.contains(place)) << name;
    EXPECT_EQ(slot.Level, worn.contains(place) ? worn[place]->Level : 0) << name;
    EXPECT_EQ(slot.ShowHighlight, choice.Slot == place) << name;
  }
  EXPECT_EQ(Part<EquippedGadgetsViewModel>().LevelUpNotificationBadgeCounter, growing == 0  ? ""
                                                                              : growing > 3 ? "3+"
                                                                                            : std::to_string(growing));

  const auto inSlot = worn.contains(choice.Slot) ? worn[choice.Slot] : nullptr;
  Gadget picked = OwnGadget(choice.Gadget);
  if (picked && picked->EquippedByCharacter == hero) {
    EXPECT_EQ(picked, inSlot);
    picked = nullptr;
  }
  const auto checkPanel = [&](const char* name, const Gadget& gadget) {
    const auto& panel = Part<GadgetStatsDetailsViewModel>(name);
    EXPECT_EQ(panel.IsOpen, gadget != nullptr) << name;
    if (!gadget) return;
    EXPECT_EQ(panel.GadgetSetTiTle, gadget->GetGadgetTitle()) << name;
    EXPECT_EQ(panel.Level, gadget->Level) << name;
    EXPECT_EQ(panel.SubStats->size(), gadgets->GetSubStatsContexts(*gadget).size()) << name;
    EXPECT_EQ(panel.IsFavorite, gadget->IsFavorite) << name;
    EXPECT_EQ(panel.ShowRemoveButton, gadget == inSlot) << name;
    EXPECT_EQ(panel.ShowEquipButton, !inSlot && gadget->EquippedByCharacter.empty()) << name;
    EXPECT_EQ(panel.ShowRemoveAndEquipButton, !panel.ShowRemoveButton && !panel.ShowEquipButton) << name;
  };
  checkPanel("Worn", choice.ShowsSetInfo ? nullptr : inSlot);
  checkPanel("Picked", choice.IsChoosingSet ? nullptr : picked);
  EXPECT_EQ(Part<GadgetSetTooltipViewModel>().IsOpen, choice.ShowsSetInfo);

  std::map<std::pair<int32_t, int32_t>, const GadgetItemViewModel*> cells;  // the cells by row and column
  for (const auto* cell : Engine::Scenes::FindAll<GadgetItemViewModel>()) {
    const Engine::Vector3 position = cell->Owner().LocalPosition();
    if (cell->Owner().Name == "ListedGadget") cells[{-int32_t(position.Y), int32_t(position.X)}] = cell;
  }
  for (size_t index = 0; const auto& [place, cell] : cells) {
    const Gadget& gadget = found.at(index++);
    const auto marks = std::tuple(cell->Level.Value(), cell->IsNew.Value(), cell->IsFavorite.Value(),
                                  cell->IsEquipped.Value(), cell->IsEquippedByThisToon.Value(),
                                  cell->ShowHighlight.Value(), cell->ShowLevelUpNotificationBadge.Value());
    const std::string& wearer = gadget->EquippedByCharacter;
    EXPECT_EQ(marks, std::tuple(gadget->Level, gadget->IsNew, gadget->IsFavorite, !wearer.empty(), wearer == hero,
                                choice.Gadget == gadget->PlayerItemId, gadgets->CanLevelUp(gadget)))
        << index;
  }
}

TEST_F(RandomGadgetsTest, AfterRandomTapsAllPartsOfTheScreenAgree) {
  const int32_t taps = std::getenv("LONG_RUNS") ? 1000 : 300;
  ForEachLife(1, 50, [&](uint32_t seed) {
    Random.seed(seed);
    if (!App) Start(2);
    const int32_t packages = Server.Count(_packages);
    Return();
    for (int32_t tap = 0; tap < taps && !HasFailure(); ++tap) {
      SCOPED_TRACE(tap);
      TapSomething();
      if (Any(10) == 0) WaitForResponses();
      Return();
      Wait(0.2f);
      App->FramesUntil([] { return !IsClosing("Worn") && !IsClosing("Picked"); }, 10);  // a response may have arrived
      Check();
    }
    EXPECT_GT(Server.Count(_packages) - packages, 10);  // the taps have changed something
  });
}

}  // namespace
}  // namespace Quib
