// Analytics events that are sent while a player starts the game, fights and returns home.
#include "app/samples/game/AnalyticsLog.h"
#include "engine/files/Files.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Screens/InAppMessageInterstitial.h"
#include "tests/support/PlayedModes.h"
#include "tests/support/SilentEventApi.h"

namespace Quib {
namespace {

struct HomeAnalyticsTest : PlayedModes {
  Kestrix::Analytics::RecordingEventApi Analytics;

  void SetUp() override {
    Restock();
    Start();
    Kestrix::Analytics::AnalyticsPackage::AnalyticsEventApi = Analytics;
    ASSERT_TRUE(GoHome());
  }
  int32_t Count(const std::string& event) const {
    int32_t count = 0;
    for (size_t place = 0; (place = Analytics.Tracked.find(event, place)) != std::string::npos; ++place) ++count;
    return count;
  }
};

TEST_F(HomeAnalyticsTest, AppOpenIsReportedOncePerStart) {
  const std::string opened = "app_open{";
  EXPECT_EQ(Count(opened), 1);
  ASSERT_TRUE(Fight("campaign") && Leave());
  EXPECT_EQ(Count(opened), 1);
  Reset();
  ASSERT_TRUE(GoHome());
  EXPECT_EQ(Count(opened), 2);
}

TEST_F(HomeAnalyticsTest, OnlyTheFirstCatalogueLoadIsReportedWithTheStart) {
  const std::string listed = "model_listModels";
  EXPECT_EQ(Count(listed), 1);
  bool isListed = false;
  Service<GameItemService>()->UpdateDataModel([&] { isListed = true; });
  ASSERT_TRUE(App->FramesUntil([&] { return isListed; }));
  EXPECT_EQ(Count(listed), 1);
}

TEST_F(HomeAnalyticsTest, AMessageTriggerIsReportedAlone) {
  InAppMessageInterstitial::TriggerIapPurchase("t7");
  EXPECT_EQ(Count(R"(;TRIGGER-IAP-PURCHASE{"iap-unique-id":"t7"};)"), 1);
}

TEST_F(HomeAnalyticsTest, AWonBattleTriggersMessagesAfterThePlayerLeavesIt) {
  const std::string won = ";TRIGGER-PVE-BATTLE-WON{";
  ASSERT_TRUE(Fight("campaign"));
  App->Frames(50);
  EXPECT_EQ(Count(won), 0);
  ASSERT_TRUE(Leave());
  EXPECT_TRUE(App->FramesUntil([&] { return Count(won) == 1; }));
}

struct AnalyticsFileTest : StartedGame {};

// For a repeated event, the publisher's collector receives only the values that have changed. The file must contain all
// values.
TEST_F(AnalyticsFileTest, EachEventIsWrittenWithAllItsValues) {
  Start();
  ASSERT_TRUE(GoHome());
  const std::string file = Folder.Path + "/events.txt";
  {
    const AnalyticsLog events(file);
    for (const char* purchase : {"a", "b", "a"}) InAppMessageInterstitial::TriggerIapPurchase(purchase);
    AnalyticsManager::Instance().TrackLevelUp(9);
  }
  std::string reported = Engine::Files::ReadText(file);
  EXPECT_NE(reported.find("Firebase level_up\n    level: 9\n"), std::string::npos) << reported;
  for (const char* purchase : {"a", "b", "a"}) {
    const std::string event = std::string("TRIGGER-IAP-PURCHASE\n    iap-unique-id: \"") + purchase + "\"\n";
    const size_t place = reported.find(event);
    ASSERT_NE(place, std::string::npos) << reported;
    reported.erase(0, place + event.size());
  }
}

}  // namespace
}  // namespace Quib
