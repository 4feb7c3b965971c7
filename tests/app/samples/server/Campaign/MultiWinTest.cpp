// A stage that was won with all its stars can be won several times at once, without a battle.
#include "app/samples/server/Campaigns.h"
#include "source/Features/Campaign/BattleModeServiceOnline.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Rewards/RewardMessages.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "tests/support/PlayedModes.h"

namespace Quib {
namespace {

struct MultiWinTest : PlayedModes {
  std::shared_ptr<StageInfo> Pier;

  void Open(int32_t energy) {
    ASSERT_TRUE(Fight("campaign"));
    ASSERT_TRUE(Leave());
    HaveEnergy(energy);
    const auto facade = Locator().Resolve<CampaignBattleModeFacade>();
    Pier = facade->GetStageById("stage_pier");
    facade->StageAutoWin(Pier);
    ASSERT_TRUE(App->FramesUntil([] { return CanRead("Auto-win"); }));
    Wait();
  }
  static void HaveEnergy(int32_t energy) { Locator().Resolve<InventoryFacade>()->Token.CampaignEnergy = energy; }
};

TEST_F(MultiWinTest, TheNumberOfWinsIsLimitedByTheEnergy) {
  Open(14);  // a win costs 4
  EXPECT_TRUE(CanRead("3")) << Texts();
  EXPECT_TRUE(CanRead("12"));
  Tap("Plus");
  EXPECT_TRUE(CanRead("12"));
  Tap("Minus");
  Tap("Minus");
  Tap("Minus");
  EXPECT_TRUE(CanRead("1"));
  EXPECT_TRUE(CanRead("4"));
  Tap("Plus");
  HaveEnergy(400);
  Morvent::MessageRouter::RaiseMessage(PeriodicRewardMessage{.ItemId = "campaign_energy"});
  EXPECT_TRUE(CanRead("2"));  // the selected number is kept
  Wait();
  const int32_t gold = Has("gold");
  Tap("Win");
  EXPECT_TRUE(App->FramesUntil([&] { return Has("gold") == gold + 600; }));
  Wait();
  EXPECT_FALSE(CanRead("Auto-win"));

  HaveEnergy(7);  // enough for one win, so there is nothing to choose
  Locator().Resolve<CampaignBattleModeFacade>()->StageAutoWin(Pier);
  EXPECT_TRUE(App->FramesUntil([&] { return Has("gold") == gold + 900; })) << Texts();
}

TEST_F(MultiWinTest, TheRemainingWinsAreUpdatedBeforeTheServerResponds) {
  Server.Player()->Of<Samples::CampaignProgress>().Stages["stage_peaks_1"].Stars = 3;
  const auto peak = Locator().Resolve<CampaignBattleModeFacade>()->GetStageById("stage_peaks_1");
  ASSERT_EQ(peak->RemainingCompletionsInPeriod, 5);
  Server.DelayResponses("/campaign/v2/getUpdatedCampaignInfo", 1'000'000);
  Service<BattleModeServiceOnline>()->RequestStageAutoWin(*peak, 4, {});
  EXPECT_TRUE(App->FramesUntil([&] { return peak->RemainingCompletionsInPeriod == 1; }, 500));
  Server.DelayResponses("/campaign/v2/getUpdatedCampaignInfo", 0);
  WaitForResponses();
  EXPECT_EQ(peak->RemainingCompletionsInPeriod, 1);
}

TEST_F(MultiWinTest, WithoutEnergyThePopupDoesNotOpen) {
  Open(14);
  HaveEnergy(3);
  Morvent::MessageRouter::RaiseMessage(PeriodicRewardMessage{.ItemId = "campaign_energy"});
  Wait();
  EXPECT_TRUE(IsHome());
}

}  // namespace
}  // namespace Quib
