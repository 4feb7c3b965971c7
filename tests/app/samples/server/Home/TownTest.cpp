// The player moves through the town and opens its houses.
#include "app/samples/server/Catalogue.h"
#include "engine/animation/Animator.h"
#include "framework/Messaging/MessageRouter.h"
#include "sdk/qa/TargetFinder.h"
#include "source/Features/Home/Town/HomeScreenCamera.h"
#include "source/Features/Home/Town/SignFader.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/Items/PlayerItem.h"
#include "tests/support/StartedGame.h"
#include "tests/support/Town.h"

namespace Quib {
namespace {

using TownTest = StartedGame;

TEST_F(TownTest, AHouseOpensItsFeatureAndIsShownAgainAfterwards) {
  Start();
  ASSERT_TRUE(GoHome());
  EXPECT_FALSE(CanTap("WHEEL"));  // it is outside the screen
  Swipe({400, 400}, {900, 400});
  Wait(2);
  Town::GoTo("Wheel");
  Tap("WHEEL");
  EXPECT_TRUE(App->FramesUntil([] { return CanSee("GACHA"); }));
  Wait(1);
  Tap("Home");
  EXPECT_TRUE(App->FramesUntil(&IsHome));
  Wait(1);
  EXPECT_TRUE(CanRead("WHEEL"));
}

TEST_F(TownTest, ALockedHouseExplainsItselfAndOpensVisibly) {
  Server.World()->Of<Samples::LockedFeatures>().insert("stat_boosts_2");
  Start();
  ASSERT_TRUE(GoHome());
  Town::GoTo("StatBoostV2");
  Tap("LOCKED");
  Wait(1);
  EXPECT_TRUE(CanRead("Your first alliance war unlocks these boosts."));
  Tap("OK");
  Wait(1);

  InventoryItemsMessage message;
  message.Items.push_back(std::make_shared<PlayerItem>("1", "1", EPlayerItemType::StatBoostV2Unlocker, 0));
  Service<FeatureItemService>()->UpdatePlayerFeatures(message);
  Wait(0.7f);
  const auto model = Town::House("StatBoostV2").Owner().FindBelow<Engine::Animator>();
  EXPECT_TRUE(model->State().IsNamed("Opening"));
  Wait(1.5f);
  EXPECT_TRUE(model->State().IsNamed("Open"));
  Tap("WAR BOOSTS");
  EXPECT_TRUE(App->FramesUntil([] { return CanSee("STAT_BOOST_V2_MAIN_MENU"); }));
}

TEST_F(TownTest, SignsDoNotOverlapTheButtonsAtTheSides) {
  Start();
  ASSERT_TRUE(GoHome());
  size_t count = 0;
  for (int32_t i = 0; i < 16; ++i) {
    Swipe({500, 300}, {560, 300});
    Wait(0.3f);
    for (const Engine::Label* label : Kestrix::Pandrel::TargetFinder::Labels()) {
      if (!label->Owner().FindAbove<SignFader>() || label->Owner().Parent()->Name != "Board") continue;
      const float place = Engine::EventSystem::MiddleOf(label->GetRect()).X;
      EXPECT_TRUE(place > 132 && place < 1280 - 132) << label->PlainText() << " at " << place;
      ++count;
    }
  }
  EXPECT_GT(count, 16u);
}

TEST_F(TownTest, AtTheEndsOfTheStreetAllHousesHaveVisibleSigns) {
  for (const auto& [width, height] : {std::pair(1280, 720), {1600, 720}, {1280, 960}}) {
    Start();
    Engine::Device().ScreenWidth = width;
    Engine::Device().ScreenHeight = height;
    ASSERT_TRUE(GoHome());
    for (const auto& [last, signs] : {std::pair("ZaphEvent", std::array{"CHALLENGES", "NEWS", "BOSSES"}),
                                      {"AllianceWars", {"ALLIANCE WARS", "ALLIANCE", "WAR BOOSTS"}}}) {
      Town::GoTo(last);
      for (const char* sign : signs) EXPECT_TRUE(CanRead(sign)) << sign << " on " << width << "x" << height;
    }
  }
}

TEST_F(TownTest, OnAWideScreenTheCastleHasNoVisibleNeighbours) {
  Start();
  Engine::Device().ScreenWidth = 1600;
  ASSERT_TRUE(GoHome());
  Morvent::MessageRouter::RaiseMessage(CentralizeCameraMessage{});
  Wait(2);
  const auto camera = HomeScreenCamera::Instance()->GetCamera();
  for (const char* neighbour : {"Store", "Arena"}) {
    const Engine::Vector3 middle = Town::House(neighbour).Owner().Position();
    const float inner = middle.X - std::copysign(1.8f, middle.X);
    const float place = camera->ToScreen({inner, middle.Y, middle.Z}).X;
    EXPECT_TRUE(place < 0 || place > 1600) << neighbour << " at " << place;
  }
}

}  // namespace
}  // namespace Quib
