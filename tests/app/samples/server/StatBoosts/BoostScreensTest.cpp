// The boosts by taps, with a server that refuses some requests and loses responses.
#include <random>

#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/StatBoosts.h"
#include "engine/ui/ScrollView.h"
#include "protocol/stat_boost_operations.h"
#include "source/Features/StatBoosts/StatBoostFacade.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/StartedGame.h"
#include "tests/support/Town.h"

namespace Quib {
namespace {

using Samples::Fault;

constexpr const char *_upgrades = "/statboost/upgrade", *_refunds = "/statboost/refund";
const std::string _group = "north_attackers";  // the first row

struct BoostScreensTest : StartedGame {
  void Begin(int32_t cubes = 20) {
    for (const auto owned = Server.Player().Of<Samples::Inventory>();
         auto& item : owned->Items.PlayerMaterialListResponse->PlayerMaterialList) {
      item.Quantity = cubes;
    }
    Start();
    ASSERT_TRUE(GoHome());
    EngineRequestExecutor::TransferTimeoutSeconds = 1;
    Enter();
  }
  static void GoIn() {
    Town::GoTo("StatBoost");
    if (CanTap("ARENA BOOSTS")) Tap("ARENA BOOSTS");
  }
  void Enter() {
    GoIn();
    Wait();
    ASSERT_TRUE(CanSee("STAT_BOOST_MAIN_MENU"));
  }
  static void TapBoost(int32_t row, int32_t column) { TapCell(284 + 114 * float(column), row); }
  static void TapGroup(int32_t row) { TapCell(170, row); }
  static void TapCell(float x, int32_t row) {
    TapAt({x, 425 - 90 * float(row)});
    Wait(0.6f);
  }
  static void Buy() {
    Tap(CanTap("Buy") ? "Buy" : "Upgrade");
    Wait(2);  // until the animation has ended
  }

  static void Choose(const std::string& button) {
    Tap(button);
    Wait(0.2f);
  }

  static void Leave(const std::string& state) {  // closes another feature's screen
    if (!Shows(state)) return;
    if (const int32_t layer = UIManagerUtils::IsAtOnLayer(state); layer > 0) {
      Morvent::UIManager::Instance().DisableLayer(layer);
    } else {
      Morvent::UIManager::Instance().ChangeState("HOME");
    }
    Wait();
  }

  static int32_t LevelOf(const std::string& category, const std::string& group = _group) {
    return The<StatBoostFacade>()->GetPlayerInfo()->GetLevel(group, category);
  }
  int32_t ServersLevelOf(const std::string& category, const std::string& group = _group) {
    return Server.Player().Of<Samples::PlayerStatBoosts>()->Levels[group][category];
  }
};

TEST_F(BoostScreensTest, SeveralLevelsCanBeBoughtBeforeTheNextBoost) {
  Begin(20);
  TapBoost(0, 0);
  EXPECT_TRUE(CanRead("Attackers of the north") && CanRead("Buy"));
  Buy();
  Choose("Plus");
  Choose("Plus");
  EXPECT_TRUE(CanRead("20/12") && CanRead("3.0%"));  // 2 + 4 + 6 cubes
  Choose("Plus");
  EXPECT_TRUE(CanRead("20/20"));
  Choose("Plus");  // there are no cubes left
  EXPECT_TRUE(CanRead("20/20"));
  Choose("Minus");
  Buy();
  EXPECT_TRUE(CanRead("8/8") && CanRead("Upgrade"));
  Choose("Next");
  EXPECT_TRUE(CanRead("Defence") && CanRead("8/2"));
  Choose("Before");
  Choose("Before");  // from the first boost to the last one
  EXPECT_TRUE(CanRead("Piercing"));
  Choose("Next");
  Buy();
  EXPECT_TRUE(CanRead("Find cubes"));  // the last level costs ten
  WaitForResponses();
  EXPECT_EQ(LevelOf("attack"), 4);
  EXPECT_EQ(ServersLevelOf("attack"), 4);
  Tap("Close");
  Wait();
  EXPECT_TRUE(CanRead("+4%") && CanSee("STAT_BOOST_UPGRADE_MENU"));
}

TEST_F(BoostScreensTest, TheLastLevelOpensTheNextBoostUntilAllAreDone) {
  Begin(1000);
  TapBoost(0, 3);
  Buy();
  for (const char* next : {"Piercing", "Attack", "Defence", "Health"}) {
    for (int32_t i = 0; i < 4; ++i) Tap("Plus");
    Buy();
    EXPECT_TRUE(CanRead(next)) << next;
  }
  EXPECT_FALSE(CanTap("Next"));
  for (int32_t i = 0; i < 4; ++i) Tap("Plus");
  Buy();
  EXPECT_TRUE(CanSee("STAT_BOOST_UPGRADE_MENU") && CanRead("Max level"));
  WaitForResponses();
  for (const char* category : {"attack", "defense", "health", "speed", "piercing"}) {
    EXPECT_EQ(ServersLevelOf(category), 5) << category;
  }
}

// Whatever happens to an upgrade, all parts of the screen must then match the server.
TEST_F(BoostScreensTest, AFailedUpgradeIsUndoneInThePopupToo) {
  Begin(20);
  TapBoost(0, 0);
  Buy();
  for (const Fault fault : {Fault::Refused, Fault::Silence, Fault::Broken}) {
    SCOPED_TRACE(int32_t(fault));
    Server.InjectFault(_upgrades, fault);
    const int32_t level = LevelOf("attack");
    Buy();
    WaitForResponses();
    EXPECT_TRUE(App->FramesUntil([frame = 0]() mutable {
      if (++frame % 20 == 0 && CanRead("OK")) Touch("OK");
      return !CanRead("OK") && frame > 100;
    }));
    WaitForResponses();
    Wait();
    EXPECT_EQ(LevelOf("attack"), ServersLevelOf("attack"));
    EXPECT_EQ(LevelOf("attack") > level, fault == Fault::Broken);  // only then has the server raised the level
    if (!Shows("STAT_BOOST_POPUP")) Buy();
    EXPECT_TRUE(CanRead("Level " + std::to_string(LevelOf("attack") + 1)));
  }
}

TEST_F(BoostScreensTest, WithoutEnoughCubesThePlayerIsLedToThem) {
  Begin(1);
  TapBoost(0, 0);
  Buy();
  EXPECT_FALSE(CanTap("Buy"));
  Tap("Next");
  UIManagerUtils::MessageBox({.Message = "Look"});  // opens on the popup's layer
  Wait();
  EXPECT_FALSE(Shows("STAT_BOOST_POPUP"));
  Tap("OK");
  Wait();
  EXPECT_TRUE(CanSee("STAT_BOOST_POPUP") && CanRead("Defence") && CanRead("1/2"));
  Tap("Find cubes");
  EXPECT_TRUE(Shows("FIND_RESOURCES"));
  EXPECT_EQ(Server.Count(_upgrades), 0);
}

TEST_F(BoostScreensTest, WithoutBoostsForEverybodyTheirColumnIsHidden) {
  Begin();
  TapBoost(0, 0);
  EXPECT_TRUE(CanRead("All") && CanRead("-")) << Texts();
  Server.AlterResponses([](Client::TBase& record) {
    auto* response = dynamic_cast<Client::TStatBoostGetResponse*>(&record);
    if (!response) return;
    for (auto& [id, group] : response->Config->Groups) {
      for (auto& [category, levels] : group.CategoryLevels) {
        for (auto& level : levels) level.SecondaryBoosts.clear();
      }
    }
  });
  Begin();
  TapBoost(0, 0);
  EXPECT_TRUE(CanRead("Total") && !CanRead("All") && !CanRead("-")) << Texts();
}

TEST_F(BoostScreensTest, ARemovedStatIsReplacedByTheNextOne) {
  Begin();
  TapBoost(0, 0);
  Tap("Buy");
  Wait();
  EXPECT_TRUE(CanSee("STAT_BOOST_POPUP") && CanRead("Attack"));
  Server.AlterResponses([](Client::TBase& record) {
    if (auto* response = dynamic_cast<Client::TStatBoostGetResponse*>(&record))
      response->Config->Categories.erase("attack");
  });
  The<StatBoostFacade>()->GetStatBoostConfig();
  WaitForResponses();
  Wait();
  EXPECT_TRUE(CanSee("STAT_BOOST_POPUP") && !CanRead("Attack")) << Texts();
}

// When the response arrives, the player is on the other tab, or at home.
TEST_F(BoostScreensTest, ARefundResetsOnlyItsOwnTab) {
  Begin(50);
  Server.DelayResponses(_refunds, 300);
  for (const bool goesHome : {false, true}) {
    TapBoost(0, 0);
    Buy();
    Buy();
    Tap("Close");
    Tap("War boosts");
    Wait();
    if (!goesHome) {
      TapBoost(0, 1);
      Buy();
      Buy();
      Tap("Close");
    }
    Tap("Arena boosts");
    WaitForResponses();
    Wait();
    EXPECT_TRUE(CanRead("+1%"));
    Tap("Reset");
    Wait();
    EXPECT_TRUE(CanRead("Start over?"));
    Tap("Reset");
    Tap(goesHome ? "Home" : "War boosts");
    Wait();
    WaitForResponses();
    EXPECT_TRUE(App->FramesUntil([] { return Shows("REWARD_SYSTEM_POPUP"); })) << goesHome;
    if (!goesHome) {
      Wait();
      Tap("Continue");
      Wait();
    }
    EXPECT_EQ(LevelOf("attack"), 0);
    EXPECT_EQ(LevelOf("critical_defense"), 1);
    EXPECT_EQ(ServersLevelOf("critical_defense"), 1);
    EXPECT_EQ(The<InventoryFacade>()->GetItemQuantity(
                  std::string(InventoryFacade::TokenFilter::STAT_BOOST_V1_ARENA_MATERIAL_ID)),
              50);
    if (!goesHome) Tap("Arena boosts");
    Wait();
  }
}

TEST_F(BoostScreensTest, ATapTogglesAPanelAndAnotherOneSwitchesIt) {
  Begin();
  const auto isClosed = [] { return CanSee("STAT_BOOST_MAIN_MENU") && CanRead("Start over"); };
  TapGroup(0);
  EXPECT_TRUE(CanRead("Attackers of the north"));
  TapGroup(1);
  EXPECT_TRUE(CanRead("Defenders of the north") && !CanRead("Attackers of the north"));
  TapGroup(4);
  EXPECT_TRUE(CanRead("Win one of these heroes, and you can boost them all."));
  TapGroup(4);
  EXPECT_TRUE(isClosed());
  TapBoost(2, 1);
  EXPECT_TRUE(CanRead("Supporters of the north"));
  Tap("What they do");
  Wait();
  EXPECT_TRUE(CanRead("The next turn comes sooner."));
  Tap("Everyone");
  Wait();
  EXPECT_TRUE(CanRead("For everyone"));
  Tap("Everyone");
  Wait();
  EXPECT_TRUE(isClosed());

  Tap("War boosts");
  TapGroup(0);
  TapBoost(0, 0);
  Tap("Buy");
  Morvent::UIManager::Instance().ChangeState("STAT_BOOST_MAIN_MENU");  // as a link does
  Wait();
  EXPECT_TRUE(isClosed());
  TapGroup(0);
  PressBackKey();  // groups and boosts are one screen: the key leads home
  Wait();
  EXPECT_TRUE(IsHome());
}

TEST_F(BoostScreensTest, AListOfHeroesScrollsBackOnlyWhenItOpens) {
  Begin();
  TapGroup(0);
  const auto lists = Engine::Scenes::FindAll<Engine::ScrollView>();
  const auto heroes = std::ranges::find(lists, "Characters", [](const auto* list) { return list->Owner().Name; });
  ASSERT_NE(heroes, lists.end());
  (*heroes)->Content->SizeDelta.Y = 2000;
  App->Frames(2);
  (*heroes)->SetPlace({0, 0.2f});
  EXPECT_FLOAT_EQ((*heroes)->Place().Y, 0.2f);
  TapGroup(0);
  EXPECT_FLOAT_EQ((*heroes)->Place().Y, 0.2f);
  TapGroup(0);
  EXPECT_EQ((*heroes)->Place().Y, 1);
}

TEST_F(BoostScreensTest, ALockedTabSaysHowToUnlockIt) {
  Server.World()->Of<Samples::LockedFeatures>().insert("stat_boosts_2");
  Begin();
  Tap("War boosts");
  Wait();
  EXPECT_TRUE(CanRead("Your first alliance war unlocks these boosts."));
  Tap("OK");
  Wait();
  EXPECT_TRUE(CanSee("STAT_BOOST_MAIN_MENU") && CanRead("Piercing"));
}

TEST_F(BoostScreensTest, AfterRandomTapsTheBoostsMatchTheServer) {
  Begin(300);
  std::mt19937 random(27);
  auto any = [&](int32_t count) { return int32_t(random() % uint32_t(count)); };
  static constexpr const char* buttons[] = {"Buy",          "Upgrade", "Plus",       "Next",         "Close",
                                            "Arena boosts", "Reset",   "War boosts", "What they do", "Everyone"};
  const int32_t taps = getenv("LONG_RUNS") ? 20'000 : 1'000;
  for (int32_t i = 0; i < taps; ++i) {
    if (any(20) == 0) Server.InjectFault(any(4) == 0 ? _refunds : _upgrades, Fault(any(6)));
    if (any(60) == 0) PressBackKey();
    const char* button = buttons[any(std::size(buttons))];
    if (any(2) == 0 && CanTap(button)) {
      Tap(button);
    } else {
      TapAt({float(any(1280)), float(any(720))});
    }
    App->Frames(any(30));
    for (const char* choice : {"OK", "Retry"}) {
      if (CanTap(choice)) Tap(choice);
    }
    for (const char* screen : {"REWARD_SYSTEM_POPUP", "FIND_RESOURCES"}) Leave(screen);
    if (IsHome()) GoIn();
  }
  Server.ClearFaults();
  WaitForResponses();
  Wait(3);
  for (const auto& group : The<StatBoostFacade>()->GetConfig()->Groups) {
    for (const auto& [category, levels] : group->BoostsMap) {
      EXPECT_EQ(LevelOf(category, group->Identifier), ServersLevelOf(category, group->Identifier)) << category;
    }
  }
  EXPECT_GT(Server.Count(_upgrades) + Server.Count(_refunds), 2);
}

}  // namespace
}  // namespace Quib
