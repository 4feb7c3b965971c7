#include "source/Features/Home/Houses/HomeScreenVideoAdsSlot.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Ads/AdsStates.h"
#include "source/Features/Ads/AdvertisementManager.h"
#include "source/Game/Screens/TutorialStatus.h"

namespace Quib {

using Ads = AdvertisementManager;
static constexpr EAdPlacement _placement = EAdPlacement::HomeScreenTotem;

DESCRIBE(HomeScreenVideoAdsSlot, BaseHomeScreenSlot);
DESCRIBE(HomeScreenVideoAdsItem, BaseHomeScreenItem, NoVideos);

// ---- The house

void HomeScreenVideoAdsSlot::HandleCreation() {
  BaseHomeScreenSlot::HandleCreation();
  Ads::RewardedVideo.OnChanged.Add(Engine::Bind<&HomeScreenVideoAdsSlot::HandleVideo>(this));
}
void HomeScreenVideoAdsSlot::HandleEnable() {
  BaseHomeScreenSlot::HandleEnable();
  HandleVideo(Ads::RewardedVideo.State);
}

void HomeScreenVideoAdsSlot::HandleVideo(EAdvertisementState state) {
  if (state != EAdvertisementState::Available || !TutorialStatus::IsOnRailsCompleted()) return;
  if (!Ads::IsRewardedPlacementAvailable(_placement)) return;
  Ads::SetVideoAdsOpportunity(_placement, ++_videoAdsOpportunitiesThisSession);
}

void HomeScreenVideoAdsSlot::Open() {
  Ads::ExecuteIfPlacementAvailable(_placement,
                                   [] { Morvent::UIManager::Instance().ChangeState(AdsStates::VIDEOS_ADS_POPUP); });
}

// ---- Its model

void HomeScreenVideoAdsItem::HandleEnable() {
  BaseHomeScreenItem::HandleEnable();
  Ads::RewardedVideo.OnChanged.Add(Engine::Bind<&HomeScreenVideoAdsItem::HandleVideo>(this));
}
void HomeScreenVideoAdsItem::HandleDisable() {
  Ads::RewardedVideo.OnChanged.Remove(Engine::Bind<&HomeScreenVideoAdsItem::HandleVideo>(this));
  BaseHomeScreenItem::HandleDisable();
}

void HomeScreenVideoAdsItem::SetUnlocked(bool unlocked) {
  const bool isOpening = unlocked && !IsUnlocked();
  BaseHomeScreenItem::SetUnlocked(unlocked);
  if (isOpening) HandleVideo(Ads::RewardedVideo.State);
}
void HomeScreenVideoAdsItem::OnEnterHomeScreen() { HandleVideo(Ads::RewardedVideo.State); }

void HomeScreenVideoAdsItem::HandleVideo(EAdvertisementState state) {
  if (IsUnlocked()) NoVideos = state != EAdvertisementState::Available;
}

}  // namespace Quib
