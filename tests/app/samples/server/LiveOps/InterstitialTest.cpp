// The popups by which events make themselves known at home.
#include "app/samples/server/Catalogue.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Features/LiveOps/LiveOpsEventService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvent.h"
#include "source/Game/Catalogue/Models/Merchandising.h"
#include "source/Game/Catalogue/RegionSetup.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Morvent::UIManager;

struct InterstitialTest : StartedGame {
  std::string Seen;

  InterstitialTest() { Expect({"INTERSTITIAL_POPUP", "PURCHASE_INTERSTITIAL"}); }
  // The market has a popup with a picture, the music one that sells something.
  void Advertise(const std::string& picture) {
    auto world = Server.World();
    auto& models = world->Of<Samples::Catalogue>().Models;
    auto& asset = models.AssetListResponse->AssetList.emplace_back();
    asset.Id = asset.Name = "asset_market";
    asset.EnginePath = picture;
    auto& banners = models.CarouselBannerLiveOpsEventListResponse->CarouselBannerLiveOpsEventList;
    banners.at(0).Merchandising["Interstitial"].AssetsMap[Client::TEAssetType::MODEL] = "asset_market";
    banners.at(1).Merchandising["InterstitialOffer"].Name = "music_offer";
    world->Of<Samples::Catalogue>().Publish();
  }
  void ComeHome() {
    Start();
    // He doesn't want the character whose pieces he has.
    PlayerPrefsPersistenceService::SetString(EPersistentDataKey::DismissedManualClaimCharacters, "ember");
    UIManager::Instance().OnAfterViewStateChange.Add(
        [this](const auto&, const std::string& next, int32_t layer, const auto&) {
          if (layer == 1 && next.find("INTERSTITIAL") != std::string::npos) Seen += next + " ";
        });
    ASSERT_TRUE(GoHome());
  }
  // As the popups do when he closes them.
  void CloseAll() {
    const auto events = Locator().Resolve<LiveOpsEventFacade>();
    const auto catalogue = Locator().Resolve<GameItemFacade>();
    for (int32_t i = 0; i < 3; ++i) {
      App->Frames(20);
      if (Shows("INTERSTITIAL_POPUP")) {
        const auto [popup, asset] = Service<LiveOpsEventService>()->GetNextLoadedInterstitial();
        ASSERT_TRUE(popup && asset->Asset());
        events->ConfirmInterstitialAppearance(*popup);
      } else if (Shows("PURCHASE_INTERSTITIAL")) {
        const auto event = catalogue->GetGameItemById<GILiveOpsEvent>("music_day");
        events->ConfirmInterstitialAppearance(*event->GetMerchandising<InterstitialOffer>());
      }
      UIManager::Instance().DisableLayer(1);
    }
  }
};

TEST_F(InterstitialTest, EachIsShownInTwoGamesAndThenNoMore) {
  Advertise(RegionSetup::Path);
  for (const std::string seen :
       {"PURCHASE_INTERSTITIAL INTERSTITIAL_POPUP ", "PURCHASE_INTERSTITIAL INTERSTITIAL_POPUP ", ""}) {
    ComeHome();
    CloseAll();
    EXPECT_EQ(std::exchange(Seen, ""), seen);
    EXPECT_FALSE(Service<LiveOpsEventService>()->GetNextLoadedInterstitial().first);
  }
}

TEST_F(InterstitialTest, WithoutItsPictureNothingOpens) {
  Advertise("Assets/nowhere.template");
  ComeHome();
  CloseAll();
  EXPECT_EQ(Seen, "PURCHASE_INTERSTITIAL ");
}

}  // namespace
}  // namespace Quib
