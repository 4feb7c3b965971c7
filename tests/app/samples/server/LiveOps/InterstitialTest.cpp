// The popups at home that advertise events.
#include "app/samples/server/Catalogue.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Features/LiveOps/LiveOpsEventService.h"
#include "source/Game/Catalogue/Models/Merchandising.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Morvent::UIManager;

struct InterstitialTest : StartedGame {
  std::string Seen;

  // The market has a popup with a picture.
  void Advertise(const std::string& picture) {
    auto world = Server.World();
    auto& models = world->Of<Samples::Catalogue>().Models;
    auto& asset = models.AssetListResponse->AssetList.emplace_back();
    asset.Id = asset.Name = "asset_market";
    asset.EnginePath = picture;
    auto& banners = models.CarouselBannerLiveOpsEventListResponse->CarouselBannerLiveOpsEventList;
    banners.at(0).Merchandising["Interstitial"].AssetsMap[Client::TEAssetType::MODEL] = "asset_market";
    world->Of<Samples::Catalogue>().Publish();
  }
  void ComeHome() {
    Start();
    // The player has enough pieces for Ember. Without this setting the popup that offers her would open first.
    PlayerPrefsPersistenceService::SetString(EPersistentDataKey::DismissedManualClaimCharacters, "ember");
    UIManager::Instance().OnAfterViewStateChange.Add(
        [this](const auto&, const std::string& next, int32_t layer, const auto&) {
          if (layer > 0 && next.find("INTERSTITIAL") != std::string::npos) Seen += next + " ";
        });
    ASSERT_TRUE(GoHome());
  }
  void CloseAll() {
    for (int32_t i = 0; i < 3; ++i) {
      Wait(1);
      if (Shows("INTERSTITIAL_POPUP") && CanTap("Close")) Tap("Close");
    }
    EXPECT_TRUE(App->FramesUntil(&IsHome, 100));
  }
};

TEST_F(InterstitialTest, EachPopupIsShownInTwoSessionsOnly) {
  Advertise("Assets/UI/Interstitials/poster.template");
  for (const std::string seen : {"INTERSTITIAL_POPUP ", "INTERSTITIAL_POPUP ", ""}) {
    ComeHome();
    CloseAll();
    EXPECT_EQ(std::exchange(Seen, ""), seen);
    EXPECT_FALSE(Service<LiveOpsEventService>()->GetNextLoadedInterstitial().first);
  }
}

TEST_F(InterstitialTest, WithoutItsPictureAPopupDoesNotOpen) {
  Advertise("Assets/nowhere.template");
  ComeHome();
  CloseAll();
  EXPECT_EQ(Seen, "");
}

}  // namespace
}  // namespace Quib
