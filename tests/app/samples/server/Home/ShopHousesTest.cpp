// The houses that are always open.
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Ads/AdvertisementManager.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/CampaignMessages.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/StartedGame.h"
#include "tests/support/Town.h"

namespace Quib {
namespace {

struct ShopHousesTest : StartedGame {
  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
  }
  bool Leads(const char* house, const char* sign, const char* state) {
    Town::GoTo(house);
    Tap(sign);
    return App->FramesUntil([state] { return CanSee(state); }, 900);
  }
};

TEST_F(ShopHousesTest, TheStoreOpens) { EXPECT_TRUE(Leads("Store", "SHOP", "SHOP_GENERIC")); }

TEST_F(ShopHousesTest, TheInvasionHouseShowsTheStarsAndOpensTheCampaigns) {
  int32_t total = 0;
  std::shared_ptr<CampaignInfo> played;
  for (const auto& campaign : The<CampaignBattleModeFacade>()->Campaigns()) {
    if (!CampaignInfo::IsAvailableFixedCampaign(*campaign)) continue;
    campaign->EarnedStars = played ? 0 : 3;
    if (!played) played = campaign;
    total += campaign->TotalStars;
  }
  Morvent::MessageRouter::RaiseMessage(CampaignUpdatedMessage{played});
  Town::GoTo("QuazzoInvasion");
  EXPECT_TRUE(CanRead("3/" + std::to_string(total))) << Texts();
  EXPECT_TRUE(Leads("QuazzoInvasion", "ADVENTURES", "GAME_MODES"));
}

TEST_F(ShopHousesTest, WithoutAVideoTheHouseSaysSo) {
  Town::GoTo("VideoAds");
  EXPECT_TRUE(Engine::Scenes::FindObject("Snow"));  // shown on the house's screen
  Tap("VIDEOS");
  Wait(1);
  EXPECT_TRUE(CanRead("No videos right now. Please try again later."));
}

}  // namespace
}  // namespace Quib
