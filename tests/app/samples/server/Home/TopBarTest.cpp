// The counters in the top bar, such as gold and energy.
#include "app/samples/server/Inventory.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Services/ServiceLookup.h"
#include "source/Game/TopBar/TopBarPreviewFacade.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Morvent::UIManager;

struct TopBarTest : StartedGame {
  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
    Wait();
  }
  static std::string Counters() {  // only those that can be tapped
    std::string names;
    for (const char* name :
         {"BoostCubes", "WarBoostCubes", "Tickets", "Trophies", "Energy", "Gold", "Gems", "Material1"}) {
      if (CanTap(name)) names += std::string(name) + " ";
    }
    return names;
  }
  void Open(const char* state) {
    UIManager::Instance().ChangeState(state);
    Wait();
  }
};

TEST_F(TopBarTest, EachScreenHasItsOwnCounters) {
  EXPECT_EQ(Counters(), "Trophies Energy Gold Gems ");
  Open("COLLECTION");
  EXPECT_EQ(Counters(), "Gold Gems ");
  Open("STAT_BOOST_UPGRADE_MENU");  // opened directly: opening the boosts' main menu first would add another counter
  EXPECT_EQ(Counters(), "Gold ");
  Open("STAT_BOOST_V2_MAIN_MENU");
  EXPECT_EQ(Counters(), "WarBoostCubes Gold ");
  Open("STAT_BOOST_UPGRADE_MENU");
  EXPECT_EQ(Counters(), "WarBoostCubes Gold ");

  SharedGuard bar = The<TopBarPreviewFacade>()->Hold({ECurrencyType::Gem}, {{"wood", {}}});
  Wait();
  EXPECT_EQ(Counters(), "Gems Material1 ");
  Open("COLLECTION");
  EXPECT_EQ(Counters(), "Gems Material1 ");
  bar = {};
  Wait();
  EXPECT_EQ(Counters(), "Gold Gems ");
}

TEST_F(TopBarTest, AWheelsCounterStaysUntilTheWheelIsClosed) {
  for (int32_t visit = 0; visit < 2; ++visit) {
    Open("GACHA");
    EXPECT_EQ(Counters(), "Tickets ");
    Open("QUIT_GAME");
    UIManager::Instance().DisableLayer(1);
    Wait();
    EXPECT_EQ(Counters(), "Tickets ");
    Open("HOME");
    EXPECT_EQ(Counters(), "Trophies Energy Gold Gems ");
  }
}

TEST_F(TopBarTest, CountersCountUpGradually) {
  ASSERT_TRUE(CanRead("5,000"));
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Give(call, "gold", 500); });
  The<InventoryFacade>()->UpdatePlayerModels({});
  ASSERT_TRUE(WaitForResponses());
  EXPECT_FALSE(CanRead("5,500"));  // the number counts up gradually
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("5,500"); }, 200));
}

TEST_F(TopBarTest, AScreenCanAddACounterForEnergy) {
  Open("COLLECTION");
  ASSERT_TRUE(App->FramesUntil([] { return !CanRead("5/5"); }, 200));  // the houses of the town also show it
  const SharedGuard bar = The<TopBarPreviewFacade>()->Hold({}, {{"energy_arena", {}}});
  Wait();
  ASSERT_TRUE(CanRead("5/5")) << Texts();
  const Engine::Ref<InventoryService> inventory = ServiceLookup();
  inventory->ConsumeItem("energy_arena", 2);
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("3/5"); }, 200)) << Texts();
}

TEST_F(TopBarTest, TapsJustAboveACounterAlsoOpenItsStore) {
  for (const char* counter : {"Gold", "Gems"}) {
    TapAt(Kestrix::Pandrel::TargetFinder::PlaceOf(counter) + Engine::Vector2{0, 30});
    EXPECT_TRUE(App->FramesUntil([] { return !IsHome(); }, 200)) << counter;
    UIManager::Instance().DisableLayer(1);
    UIManager::Instance().ChangeState("HOME");
    ASSERT_TRUE(GoHome());
  }
}

}  // namespace
}  // namespace Quib
