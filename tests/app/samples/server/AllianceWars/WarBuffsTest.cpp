// Buffs for the fighters of a war: the store, donations of coins, and the popups of nodes and totems.
#include "source/Features/AllianceWars/Buffs/AllianceWarsUpgradeBuffViewModel.h"
#include "source/Features/AllianceWars/Map/AllianceWarsStateController.h"
#include "source/Features/AllianceWars/Map/WarMapLoader.h"
#include "source/Features/AllianceWars/Models/AllianceBuffCache.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/AllianceWars/Models/EAllianceWarsStoreTab.h"
#include "tests/app/samples/server/AllianceWars/PlayedWar.h"
#include "tests/support/RandomLives.h"
#include "tests/support/RandomTaps.h"

namespace Quib {
namespace {

struct WarBuffsTest : PlayedWar {
  bool Enter() {
    if (!GoToWar()) return false;
    Wars()->OpenScene({});
    return WaitInRealTime([] { return CanSee("ALLIANCE_WARS_INVASION") && !Shows("LOADING_01"); });
  }
  static std::shared_ptr<BuffPool> Blades() {
    return Wars()->GetCurrentEventData()->GetPlayerBuffCache()->GetAttackBuffById("buff_edge");
  }
  static void Slide(int32_t step) {
    Engine::Scenes::FindAll<AllianceWarsUpgradeBuffViewModel>().at(0)->OnDonationSliderValueChanged(float(step));
  }
};

TEST_F(WarBuffsTest, DonatedCoinsRaiseABuff) {
  ASSERT_TRUE(Enter());
  Tap("Blessings");
  Wait(1);
  ASSERT_TRUE(CanRead("Sharp blades") && CanRead("Quick feet") && CanRead("0/100")) << Texts();
  Tap("Donate coins");
  Wait(1);
  ASSERT_TRUE(CanSee("ALLIANCE_WARS_UPGRADE_BUFF") && CanRead("0/5")) << Texts();
  Slide(35);
  Wait();
  EXPECT_TRUE(CanRead("350") && CanRead("50/300")) << Texts();  // two levels higher
  Server.InjectFault("/alliancewar/upgradeAttackBuff", Samples::Fault::Refused, 1);
  Tap("Donate");
  ASSERT_TRUE(WaitInRealTime([] { return CanTap("OK"); })) << Texts();
  Tap("OK");
  Wait(1);
  EXPECT_EQ(Blades()->CurrentValue, 0);
  Tap("Donate");
  ASSERT_TRUE(WaitInRealTime([] { return Blades()->CurrentValue == 350; })) << Texts();
  Wait();
  EXPECT_TRUE(CanRead("2/5") && CanRead("150")) << Texts();  // the slider stops at the remaining coins
  Tap("Close");
  Wait();
  EXPECT_TRUE(CanRead("50/300") && CanRead("2/5")) << Texts();  // the card also shows the donation
}

TEST_F(WarBuffsTest, ACompleteBuffAcceptsNoCoins) {
  ASSERT_TRUE(Enter());
  Tap("Blessings");
  Wait(1);
  Blades()->UpdateBuffPoolDonation(1500);  // like donations of other members
  Wait(1);
  EXPECT_TRUE(CanRead("1500/1500") && CanRead("5/5")) << Texts();
  Tap("Complete");
  Wait(1);
  EXPECT_TRUE(CanRead("This blessing can't get any stronger.") && !CanTap("Donate")) << Texts();
}

// The slider stops at the player's coins, not at the missing amount.
TEST_F(WarBuffsTest, ABuffTakesOnlyTheCoinsThatItNeeds) {
  ASSERT_TRUE(GoToWar());
  const std::string coin = Wars()->GetCurrencyId();
  const int32_t coins = Has(coin);
  Server.World()->Of<Samples::War>().Maps["Owls"].AttackBuffsCoinDonation["buff_edge"] = 1400;
  bool hasResponse = false;
  Wars()->UpgradeAttackNodeBuff("buff_edge", coins, [&hasResponse] { hasResponse = true; }, {});
  EXPECT_TRUE(WaitInRealTime([&hasResponse] { return hasResponse; }));  // the message to all members may arrive earlier
  EXPECT_EQ(Blades()->CurrentValue, 1500);
  EXPECT_EQ(Has(coin), coins - 100);
  EXPECT_EQ(Server.Player()->Of<Samples::Warrior>().State.CoinsDonated, 100);
}

// Other members donate at the same time, and the connection is unreliable.
TEST_F(WarBuffsTest, RandomTapsAndErrorsNeverBlockTheWayHome) {
  ForEachLife(1, 20, [this](uint32_t seed) {
    std::mt19937 random(seed);
    std::string story;
    if (!Owls()->IsPlayerInAlliance()) ASSERT_TRUE(Join());
    ASSERT_TRUE(Enter());
    for (int32_t step = 0; step < 80; ++step) {
      if (State() != GameState::AllianceWars) {
        Server.ClearFaults();
        ASSERT_TRUE(GoHome()) << story << ": " << Texts();
        Wars()->OpenScene({});
        ASSERT_TRUE(WaitInRealTime([] { return CanSee("ALLIANCE_WARS_INVASION"); })) << story << ": " << Texts();
      }
      if (random() % 8 == 0) Blades()->UpdateBuffPoolDonation(Blades()->CurrentValue + int32_t(random() % 200));
      story += TapAnything(random, {"Blessings", "War shop", "Donate coins", "Donate", "Slider", "Score", "Ranking",
                                    "Larger", "Players", "All alliances", "Milestones", "AttackBuff", "Close", "OK"});
      if (random() % 10 == 0) Server.InjectFault("/alliancewar/", Samples::Fault(random() % 3)), story += ", fault";
      Wait(float(random() % 8) / 10);
    }
    Server.ClearFaults();
    ASSERT_TRUE(GoHome()) << story << ": " << Texts();
  });
}

TEST_F(WarBuffsTest, TheStoreAlsoSellsItems) {
  ASSERT_TRUE(Enter());
  Tap("AttackBuff");  // the button on the map
  Wait(1);
  EXPECT_TRUE(CanRead("Sharp blades")) << Texts();
  Tap("Close");
  Wait();
  Morvent::UIManager::Instance().ForceState("ALLIANCE_WARS_STORE", EAllianceWarsStoreTab::Offers);
  Wait(2);
  EXPECT_TRUE(CanRead("War supplies, while the war lasts.") && !CanRead("Sharp blades")) << Texts();
  PressBackKey();
  Wait(1);
  EXPECT_TRUE(CanSee("ALLIANCE_WARS_INVASION"));
}

TEST_F(WarBuffsTest, ANodeListsItsBuffs) {
  ASSERT_TRUE(Enter());
  ASSERT_TRUE(WaitInRealTime([] {
    const auto map = AllianceWarsStateController::GetInstance()->Owner().FindBelow<WarMapLoader>();
    return map && map->IsLoaded();
  }));
  for (const char* node : {"gate", "keep"}) {
    Morvent::UIManager::Instance().ChangeState("ALLIANCE_WARS_ENEMY_NODE_POPUP", Enemy(node));
    Wait(1);
    if (node == std::string("keep")) continue;
    ASSERT_TRUE(App->FramesUntil([] { return CanTap("BuffIcon"); }));
    Tap("BuffIcon");
    Wait(1);
    // The node has two buffs.
    EXPECT_TRUE(CanRead("Fighters have 15% more defence.") || CanRead("Fighters are 9% faster.")) << Texts();
    Tap("Close");
    Wait();
  }
  Morvent::UIManager::Instance().ChangeState("ALLIANCE_WARS_BUFF_DESCRIPTION", Enemy("keep"));
  Wait(1);
  EXPECT_TRUE(CanRead("Tailwind: faster defenders, 15% more power")) << Texts();
  Tap("Close");
  Wait();
  Morvent::UIManager::Instance().ChangeState("ALLIANCE_WARS_TOTEM_POPUP_ATTACK", Wars()->GetTotemInfo(*Enemy("gate")));
  ASSERT_TRUE(WaitInRealTime([] { return CanRead("The attackers"); })) << Texts();
  Wait(1);
  EXPECT_TRUE(CanRead("max")) << Texts();
}

}  // namespace
}  // namespace Quib
