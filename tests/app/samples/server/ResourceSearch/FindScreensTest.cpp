// "Where do I get it?" by taps: the item that is missing, the places that give it, and the way there and back.
#include "app/samples/server/Alliances.h"
#include "app/samples/server/Crates.h"
#include "app/samples/server/Inventory.h"
#include "framework/UI/UIManager.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/ResourceSearch/ResourceSearchFacade.h"
#include "source/Features/StatBoosts/TuneUpsFacade.h"
#include "source/Features/Store/ShopFacade.h"
#include "source/Game/Catalogue/Models/GIQuantifiedGameItemReference.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/ClockedGame.h"
#include "tests/support/RandomLives.h"
#include "tests/support/RandomTaps.h"
#include "tests/support/SameAmounts.h"
#include "tests/support/SilentEventApi.h"

namespace Quib {
namespace {

using Morvent::UIManager;
using Samples::Fault;
using Target = Kestrix::Pandrel::TargetFinder;

struct FindScreensTest : ClockedGame {
  void SetUp() override {
    {
      const auto player = Server.Player();
      Client::TSharedCrate& crate = player->Of<Samples::PlayerCrates>().All[0];  // the crate is in the player's bank
      crate.ItemId = "crate_gold";
      crate.CrateState = Client::TECrateState::ASSIGNED;
      crate.OwnerInformation->PlayerBankId = "my_bank_1";
      auto& owned = player->Of<Samples::Inventory>().Items;
      for (auto& character : owned.PlayerCharacterListResponse->PlayerCharacterList) {
        if (character.ItemId != "chief") continue;
        character.Quality = 29;
        character.Evolution = 2;
      }
    }
    ASSERT_TRUE(Begin(Midnight + 10 * Hour));
    WaitForResponses();
  }
  void Look(const std::string& itemId, int32_t needed = 0) {
    The<ResourceSearchFacade>()->FindResources(FindResourcesContext{itemId, needed});
    WaitForResponses();
    Wait(1);
  }
  void Get(const std::string& itemId, int32_t amount) {
    Server.RunAsPlayer([&](Samples::ServerCall& call) { Samples::Give(call, itemId, amount); });
    The<InventoryFacade>()->UpdatePlayerModels({});
    WaitForResponses();
  }
  // Swipes until the card can be tapped, because it may be outside the view.
  bool ScrollTo(const std::string& card, const std::string& button) {
    for (int32_t swipe = 0; swipe < 24 && !CanTapUnder(button, card); ++swipe) {
      Swipe({900, 300}, {760, 300});
      Wait(1);
    }
    return CanTapUnder(button, card);
  }
  static std::optional<Engine::Vector2> Under(const std::string& button, const std::string& card) {
    for (const Engine::Vector2 title : Target::Places(card)) {
      for (const Engine::Vector2 position : Target::Places(button)) {
        if (std::abs(position.X - title.X) < 100) return position;
      }
    }
    return std::nullopt;
  }
  static bool CanTapUnder(const std::string& button, const std::string& card) {
    return Under(button, card).has_value();
  }
  static void TapUnder(const std::string& button, const std::string& card) { TapAt(Under(button, card).value()); }
};

TEST_F(FindScreensTest, EachPlaceOpensByATapAndReturnsToItsCard) {
  struct Place {
    const char *Item, *Card, *Button, *Leads;
  };
  static constexpr Place places[] = {{"wood", "Arena", "Go", "ARENA_TOURNAMENT_HUB"},
                                     {"wood", "Wheel", "Go", "GACHA"},
                                     {"gold", "The great race", "Go", "LEADERBOARDS"},
                                     {"ticket", "Golden crate", "Go", "BANK_MANAGER_POPUP"},
                                     {"potion_small", "Belfry", "Go", "ENDURANCE_TOWER"},
                                     {"gold", "The great snowball fight", "Battle", "SET_ATTACKERS"},
                                     {"gems", "Chapter 1, act 1, battle 1", "Battle", "SET_ATTACKERS"},
                                     {"gems", "Chapter 1, act 1, battle 2", "Go", "CAMPAIGN"},
                                     {"gems", "Market day", "Battle", "SET_ATTACKERS"},
                                     {"gems", "A hundred points", "Go", "ZAPH_EVENT"},
                                     {"ticket", "The island's tournament", "Go", "ARENA_TOURNAMENT_HUB"}};
  Server.RunAsPlayer([](Samples::ServerCall& call) {  // without an alliance not all bosses can be fought
    Samples::JoinInvited(call, call.World.Of<Samples::Alliances>().ById.begin()->first);
  });
  ASSERT_TRUE(Begin(Midnight + 11 * Hour));
  for (const Place& place : places) {
    Locator().Resolve<BackButtonFacade>()->GoHome();
    ASSERT_TRUE(GoHome());
    Look(place.Item);
    ASSERT_TRUE(ScrollTo(place.Card, place.Button)) << place.Card << ": " << Texts();
    TapUnder(place.Button, place.Card);
    ASSERT_TRUE(App->FramesUntil([&] { return Shows(place.Leads); })) << place.Card << Texts();
    Wait(1);
    // The key has no effect while a scene loads.
    for (int32_t press = 0; press < 5 && !CanSee("FIND_RESOURCES"); ++press) {
      PressBackKey();
      WaitForResponses();
      Wait(1);
    }
    EXPECT_TRUE(CanSee("FIND_RESOURCES") && CanTapUnder(place.Button, place.Card)) << place.Card << ": " << Texts();
  }
}

// Each kind of item has its own texts.
TEST_F(FindScreensTest, TheScreenShowsOwnedAndMissingAmounts) {
  const auto texts = [this](const std::string& item, int32_t needed) {
    Look(item, needed);
    return Texts();
  };
  EXPECT_NE(texts("gold", 0).find("You own 5,000 |"), std::string::npos) << Texts();
  EXPECT_TRUE(CanRead("100")) << Texts();  // the player's gems, which pay for offers
  EXPECT_NE(texts("wood", 7).find("You own 20/7"), std::string::npos) << Texts();
  EXPECT_TRUE(CanRead("Needed by"));
  EXPECT_NE(texts("piece_storm", 10).find("0/10  pieces"), std::string::npos) << Texts();
  EXPECT_FALSE(CanRead("Needed by"));
  EXPECT_TRUE(CanRead("Storm is here!"));  // an offer in the store that contains the item
  Get("piece_storm", 4);
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("4/10  pieces"); })) << Texts();
  Look("energy_without_any_place");
  EXPECT_FALSE(CanRead("Storm is here!"));
}

// The list is drawn again when the search ends, and after each purchase.
TEST_F(FindScreensTest, AnOfferThatStaysIsTrackedOnce) {
  Kestrix::Analytics::RecordingEventApi events;
  Kestrix::Analytics::AnalyticsPackage::AnalyticsEventApi = events;
  Look("piece_storm");
  The<ShopFacade>()->UpdateStoreContext();
  WaitForResponses();
  Wait(1);
  ASSERT_TRUE(CanRead("Storm is here!")) << Texts();
  const std::string reported = events.TakeTracked(), seen = "store_product_impression";
  EXPECT_NE(reported.find(seen), std::string::npos);
  EXPECT_EQ(reported.find(seen), reported.rfind(seen));
}

// The responses for the previous item may arrive last.
TEST_F(FindScreensTest, OnlyTheNewestSearchCounts) {
  Server.DelayResponses("/infobutton/", 60);
  Server.DelayResponses("/reverselookup/", 60);
  The<ResourceSearchFacade>()->FindResources(FindResourcesContext{"wood"});
  App->Frames(10);
  The<ResourceSearchFacade>()->FindResources(FindResourcesContext{"ticket"});
  WaitForResponses();
  Wait(2);
  EXPECT_TRUE(CanRead("Golden crate") && !CanRead("Arena")) << Texts();
  PressBackKey();
  Wait(1);
  EXPECT_TRUE(CanTapUnder("Go", "Arena")) << Texts();
}

TEST_F(FindScreensTest, OneOfSeveralMissingItemsCanBeSelected) {
  const std::vector<GIQuantifiedGameItemReference> price{{"iron", 6}, {"wood", 21}, {"piece_storm", 10}, {"ticket", 9}};
  The<ResourceSearchFacade>()->FindResources(price);
  Wait(1);
  EXPECT_TRUE(CanRead("20/21") && CanRead("0/10") && CanRead("Recycle gadgets")) << Texts();
  Tap("Close");
  Wait(1);
  EXPECT_TRUE(IsHome());
  The<ResourceSearchFacade>()->FindResources(price);
  Wait(1);
  Swipe({500, 200}, {500, 460});  // scrolls to the fourth item
  Wait(1);
  EXPECT_TRUE(CanRead("3/9")) << Texts();
  Get("wood", 1);
  Tap("Find more", "Wood");
  Wait(1);
  EXPECT_FALSE(Shows("FIND_RESOURCES"));  // by now there is enough wood
  Tap("Find more", "Storm");
  Wait(1);
  EXPECT_TRUE(CanSee("FIND_RESOURCES") && CanRead("Where to find: Storm")) << Texts();
  PressBackKey();
  Wait(1);
  EXPECT_TRUE(IsHome());
}

TEST_F(FindScreensTest, PiecesOfMaximizedCharactersBecomeAtoms) {
  Get("piece_chief", 12);
  ASSERT_EQ(The<TuneUpsFacade>()->GetMaxedOutCharacters().size(), 1u);
  const std::string atom = "atom_north";
  for (const bool isRefused : {true, false}) {
    if (isRefused) Server.InjectFault("/advancedTuneUps/", Fault::Refused);
    Look(atom);
    WaitForResponses();
    Server.ClearFaults();
    if (isRefused) {
      EXPECT_FALSE(Shows("ATOM_CONVERSION_POPUP"));
      while (CanTap("OK")) Tap("OK");
      ASSERT_TRUE(App->FramesUntil([] { return CanSee("FIND_RESOURCES"); })) << Texts();
      PressBackKey();
      Wait(1);
      continue;
    }
    EXPECT_TRUE(CanRead("New atoms") && CanRead("x2") && CanRead("+74")) << Texts();
    Tap("Collect");
    Wait(1);
    EXPECT_TRUE(CanSee("FIND_RESOURCES") && CanRead("You own 74")) << Texts();
  }
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
}

TEST_F(FindScreensTest, AChallengeIsOfferedOnlyOnItsDays) {
  ASSERT_TRUE(Begin(Midnight + Day - 20 * Second));
  Look("piece_shade");
  EXPECT_TRUE(CanRead("You can't get this right now. Check back later!")) << Texts();
  Play(25);
  EXPECT_TRUE(App->FramesUntil([] { return CanTapUnder("Battle", "High tide"); })) << Texts();
}

TEST_F(FindScreensTest, APromotionOpensTheCollection) {
  UIManager::Instance().ChangeState("PROMOTION_AVAILABLE_INFO_POPUP");
  Wait();
  Tap("Show me");
  EXPECT_TRUE(App->FramesUntil([] { return Shows("COLLECTION") && !Shows("PROMOTION_AVAILABLE_INFO_POPUP"); }));
  Wait(1);
  EXPECT_TRUE(CanRead("New atoms")) << Texts();  // opens with the collection, and stays open
}

// After many visits there must be as many objects as after the second.
TEST_F(FindScreensTest, AVisitLeavesNothingInMemory) {
  size_t second = 0;
  for (int32_t visit = 0; visit < 6; ++visit) {
    for (const char* item : {"gold", "piece_storm", "iron"}) {
      UIManager::Instance().ChangeState("FIND_RESOURCES", FindResourcesContext{item});
      WaitForResponses();
      Wait(0.5f);
    }
    Locator().Resolve<BackButtonFacade>()->GoHome();
    Wait(1);
    const size_t living = Engine::Scenes::FindAll<ViewModel>().size();
    if (visit == 1) second = living;
    if (visit > 1) EXPECT_EQ(living, second);
  }
}

TEST_F(FindScreensTest, RandomTapsAlwaysLeadHome) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  static const std::vector<std::string> buttons{"Go",  "Battle", "Find more", "Close", "Buy",   "Collect",
                                                "Yes", "Win",    "No",        "OK",    "Arrow", "Auto-win"};
  ForEachLife(1, 6, [&](uint32_t seed) {
    std::mt19937 random(seed);
    std::string story;
    for (int32_t visit = 0; visit < 6; ++visit) {
      static const std::vector<std::string> items{"gold", "iron", "wood", "piece_storm", "atom_north", "gems"};
      const std::string& item = items[random() % items.size()];
      story += "; " + item;
      The<ResourceSearchFacade>()->FindResources(FindResourcesContext{item});
      for (int32_t tap = 0; tap < 20; ++tap) {
        if (random() % 8 == 0) Server.InjectFault("/", Fault(random() % 6), 1);
        if (random() % 5 == 0) Swipe({900, 300}, {float(300 + random() % 900), 300});
        story += TapAnything(random, buttons);
        App->Frames(int32_t(random() % 20));
      }
      WaitForResponses();
      Wait(1);
      Server.ClearFaults();
      Locator().Resolve<BackButtonFacade>()->GoHome();
      bool isHome = GoHome();
      for (int32_t more = 0; !isHome && more < 3; ++more) isHome = GoHome();  // a download may stall for half a minute
      ASSERT_TRUE(isHome) << story << Texts();
    }
    WaitForResponses();
    ASSERT_EQ(OwnAmounts(Server), ServersAmounts(Server)) << story;
  });
}

}  // namespace
}  // namespace Quib
