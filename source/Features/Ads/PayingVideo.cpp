#include "source/Features/Ads/PayingVideo.h"

#include "source/Common/Sound/AudioMixerController.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Screens/UIManagerUtils.h"

namespace Quib {

using Ads = AdvertisementManager;
using enum EAdvertisementState;

// The state of the last video; only one runs at a time.
static Held _silence;        // while it runs
static Ads::Action _earned;  // until it has given its reward, or another one begins
static const QuibSceneManager::ResetStep _reset(10, [] {
  _silence = nullptr;
  _earned = {};
});

static Held KeepSilence() {
  struct Silence {
    Held Lock = UIManagerUtils::Lock(true);
    Engine::Ref<AudioMixerController> Mixer = AudioMixerController::Instance();
    Silence() {
      if (Mixer) Mixer->Mute();
    }
    ~Silence() {
      if (Mixer) Mixer->UnMute();
    }
  };
  return std::make_shared<Silence>();
}

static void End() { _silence = nullptr; }

static void HandleState(EAdvertisementState state) {
  if (Ads::UnclaimedVideo == EAdPlacement::HomeScreenTotem) _earned = {};  // the town's own one has begun since
  if (state == ShowFailed && _silence) {
    End();
    Ads::ShowUnavailableAdsPopup();
  } else if (state == RewardGiven) {
    End();
    if (const Ads::Action earned = std::exchange(_earned, {})) earned();
  }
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
    _earned = earned;
    _silence = KeepSilence();
    Ads::ShowRewardedVideo(placement, extras, &End);
  });
}

}  // namespace Quib
