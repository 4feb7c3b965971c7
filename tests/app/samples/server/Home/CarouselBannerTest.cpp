// The billboard at home, with a banner for each running event.
#include "source/Features/Home/Houses/CarouselBanner.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvents.h"
#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

struct EndingEvent : PlayerItemLiveOpsEvent {
  using PlayerItemLiveOpsEvent::PlayerItemLiveOpsEvent;
  int64_t GetDateToChangeState() const override { return EndDate; }
};

struct CarouselBannerTest : StartedGame {
  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
  }
  static std::shared_ptr<BannerData> MakeBanner(const char* event, ELiveOpsEventState state, int64_t secondsLeft = 0) {
    auto running = std::make_shared<EndingEvent>(event, state);
    if (secondsLeft > 0) running->EndDate = The<GlobalTimeFacade>()->ServerTime() + secondsLeft * 1000;
    auto banner = std::make_shared<BannerData>();
    banner->SetData(running, *running->GetGameItem<GICarouselEvent>());
    return banner;
  }
};

TEST_F(CarouselBannerTest, TheBannerShowsItsEventUntilTheEnd) {
  auto& banner = Engine::SceneObject::Create("Banner").Add<CarouselBanner>();
  const auto market = MakeBanner("market_day", ELiveOpsEventState::Started, 3);
  const auto music = MakeBanner("music_day", ELiveOpsEventState::Started);
  banner.SetData(market);
  EXPECT_EQ(banner.Title, "MARKET DAY");
  EXPECT_TRUE(banner.HasTitle && banner.HasTime);
  EXPECT_EQ(banner.DeepLink(), "fablorn://store/special_offer");
  EXPECT_FALSE(banner.Image.Value().Texture);

  banner.SetData(music);  // the picture of the first one is still loading
  ASSERT_TRUE(App->FramesUntil([&] { return market->Image && music->Image; }));
  EXPECT_EQ(banner.Image.Value().Texture, music->Image);
  EXPECT_FALSE(banner.HasTime);
  banner.SetData(market);
  EXPECT_EQ(banner.Image.Value().Texture, market->Image);

  EXPECT_TRUE(market->IsValid());
  EXPECT_TRUE(App->FramesUntil([&] { return !market->IsValid() && !banner.HasTime; }, 5000));
  EXPECT_TRUE(music->IsValid());
  EXPECT_FALSE(MakeBanner("market_day", ELiveOpsEventState::Claim)->IsValid());
}

}  // namespace
}  // namespace Quib
