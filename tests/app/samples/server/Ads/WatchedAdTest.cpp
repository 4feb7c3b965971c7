// A video with the publisher's real SDK: from the game's button to the ad network, and to the reward from the server.
#include "app/samples/server/Ads.h"
#include "engine/net/WebRequest.h"
#include "source/Features/Ads/AdvertisementFacade.h"
#include "source/Features/Ads/AdvertisementManager.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "tests/support/AdNetwork.h"
#include "tests/support/AdSettings.h"
#include "tests/support/SameAmounts.h"
#include "tests/support/Town.h"

namespace Quib {
namespace {

using Kestrix::Ads::AdNetwork;
using Kestrix::Ads::AdType;
using Kestrix::Ads::ProviderType;
using Ads = AdvertisementManager;
using enum EAdvertisementState;

struct WatchedAdTest : StartedGame {
  static inline LoopbackServer Resolver;  // serves the settings of the publisher's SDK
  static inline std::optional<AdNetwork> Max, Tapjoy;

  void SetUp() override {
    Resolver.Serve("/", LoopbackServer::Page{Kestrix::Ads::AdSettings().AllNetworks().Json()});
    Engine::Application::AtStart(Engine::StartPhase::Registration, [] {
      Engine::WebRequest::Route("https://default.resolver.publisher.example", Resolver.Address());
      Max.emplace(ProviderType::MAX);
      Tapjoy.emplace(ProviderType::TAPJOY);
    });
    Start();
    ASSERT_TRUE(GoHome());
    ASSERT_TRUE(Becomes(Available));
  }
  ~WatchedAdTest() override {
    Max.reset();
    Tapjoy.reset();
  }
  bool Becomes(EAdvertisementState state) {
    return App->FramesUntil([&] { return Ads::RewardedVideo.State == state; });
  }
  static int32_t Gold() { return Locator().Resolve<InventoryFacade>()->Currency.Gold; }
};

TEST_F(WatchedAdTest, ThePlayerGetsTheRewardOfAWatchedVideo) {
  const int32_t before = Gold();
  std::string states;
  Ads::RewardedVideo.OnChanged.Add([&](EAdvertisementState state) { states += Engine::EnumName(state) + " "; });
  Ads::ShowRewardedVideo(EAdPlacement::HomeScreenTotem, Ads::HomeScreenTotemExtras(), {});
  ASSERT_TRUE(Becomes(Shown));
  Max->EndShow(AdType::REWARDED, "gold", 25);
  ASSERT_TRUE(Becomes(Available));  // the next video is already available
  EXPECT_EQ(states, "Shown RewardGiven Available ");
  Ads::RewardedVideo.OnChanged.Clear();
  // The ad network reports the watched video to the server.
  Server.Player()->Of<Samples::WatchedVideos>().ByPlacement["TOTEM"] = 1;
  Locator().Resolve<AdvertisementFacade>()->GetVideoReward(Ads::HomeScreenTotemExtras(), {}, {});
  EXPECT_TRUE(App->FramesUntil([&] { return Gold() == before + 25; }));
}

TEST_F(WatchedAdTest, AHouseInTheTownOffersTheVideo) {
  EXPECT_FALSE(Engine::Scenes::FindObject("Snow"));  // shown on the house while there is no video
  Town::GoTo("VideoAds");
  Tap("VIDEOS");
  EXPECT_TRUE(App->FramesUntil([] { return CanSee("VIDEOS_ADS_POPUP"); }));
}

// The button can be used again whether or not the player has watched the whole video.
TEST_F(WatchedAdTest, AVideoPaysForAnOfferOfTheStore) {
  Town::GoTo("Store");
  Tap("SHOP");
  Wait(1);
  Tap("Offers");
  Wait(1);
  const Amounts before = OwnAmounts(Server);
  Tap("Watch");
  ASSERT_TRUE(Becomes(Shown));
  Max->EndShow(AdType::REWARDED);
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Watch"); }, 500)) << Texts();
  EXPECT_EQ(OwnAmounts(Server), before);

  ASSERT_TRUE(Becomes(Available));
  Tap("Watch");
  ASSERT_TRUE(Becomes(Shown));
  // The ad network reports the watched video to the server.
  Server.Player()->Of<Samples::WatchedVideos>().ByPlacement["STOREOFFER"] = 1;
  Max->EndShow(AdType::REWARDED, "gold", 25);
  EXPECT_TRUE(App->FramesUntil([frame = 0]() mutable {
    if (++frame % 10 == 0 && CanTap("Continue")) Touch("Continue");
    return CanSee("SHOP_GENERIC") && frame > 200;
  })) << Texts();
  EXPECT_NE(OwnAmounts(Server), before);
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
}

// The SDK gives up a video after ten seconds. The next one must still be shown.
TEST_F(WatchedAdTest, ASecondVideoCanBeWatchedAfterALongOne) {
  for (int32_t video = 0; video < 2; ++video) {
    Ads::ShowRewardedVideo(EAdPlacement::HomeScreenTotem, {}, {});
    ASSERT_TRUE(Becomes(Shown)) << video;
    App->Frames(15 * 50);
    Max->EndShow(AdType::REWARDED, "gold", 25);
    App->Frames(10);
  }
}

}  // namespace
}  // namespace Quib
