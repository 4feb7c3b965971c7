#include "source/Features/Ads/PayingVideo.h"

#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Screens/UIManagerUtils.h"

namespace Quib {

using Ads = AdvertisementManager;
using enum EAdvertisementState;

static SharedGuard _lock;  // while a video runs; only one does at a time
static const QuibSceneManager::ResetStep _reset(10, [] { _lock = nullptr; });

static void End() { _lock = nullptr; }

static void HandleState(EAdvertisementState state) {
  if (state != ShowFailed && state != RewardGiven) return;
  if (std::exchange(_lock, nullptr) && state == ShowFailed) Ads::ShowUnavailableAdsPopup();
}

// The video's events keep their listeners over a reset of the game, so these are removed before they are added.
// Callbacks of plain functions equal only their own copies: hence the static ones.
static void Listen() {
  static const Engine::Callback<void(EAdvertisementState)> handleState = &HandleState;
  static const Ads::Action end = &End;
  Ads::RewardedVideo.OnChanged.Remove(handleState);
  Ads::RewardedVideo.OnChanged.Add(handleState);
  Ads::OnRewardedVideoFinished.Remove(end);
  Ads::OnRewardedVideoFinished.Add(end);
}

void PayingVideo::Watch(EAdPlacement placement, const Ads::Extras& extras, Ads::Action earned) {
  if (Ads::HasPendingAdDelivery(placement)) return earned();
  Ads::ExecuteIfPlacementAvailable(placement, [=] {
    Listen();
    _lock = UIManagerUtils::Lock(true);
    Ads::ShowRewardedVideo(placement, extras, &End, earned);
  });
}

}  // namespace Quib
