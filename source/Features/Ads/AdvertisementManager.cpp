#include "source/Features/Ads/AdvertisementManager.h"

#include <algorithm>

#include "framework/Frames/EventProxy.h"
#include "protocol/advertisements.h"
#include "sdk/ads/AdsPackage.h"
#include "sdk/core/CommonConfig.h"
#include "source/Common/Bindings/SpamBlocker.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Sound/AudioMixerController.h"
#include "source/Features/Ads/AdvertisementServiceOnline.h"
#include "source/Features/Rewards/RewardPopupFacade.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Kestrix::Ads::IAdsApi;
using Kestrix::Ads::Placement;
using Morvent::EventProxy;
using enum EAdvertisementState;

static Engine::Ref<IAdsApi> Ads() { return Kestrix::Ads::AdsPackage::AdsApi; }
static void Log(const std::string& message) { Engine::Log::Info("[AdvertisementManager] " + message); }

// ---- Placements

static constexpr EAdPlacement _allPlacements[] = {EAdPlacement::HomeScreenTotem, EAdPlacement::StoreOfferWall,
                                                  EAdPlacement::StoreOffer, EAdPlacement::Gacha};

static Placement& PlacementOf(EAdPlacement placement) {  // with the data that a screen has set for it
  static std::map<EAdPlacement, Placement> placements = {{EAdPlacement::HomeScreenTotem, {"totem"}},
                                                         {EAdPlacement::StoreOfferWall, {"store"}},
                                                         {EAdPlacement::StoreOffer, {"store_offer"}},
                                                         {EAdPlacement::Gacha, {"gacha"}}};
  return placements.at(placement);
}

std::string AdvertisementManager::GetPlacementStringFromEnum(EAdPlacement placement) {
  std::string name = Engine::ToUpper(PlacementOf(placement).Primary);
  std::erase(name, '_');
  return name;
}
std::optional<EAdPlacement> AdvertisementManager::GetPlacementFromBackendString(const std::string& placement) {
  for (EAdPlacement candidate : _allPlacements) {
    if (GetPlacementStringFromEnum(candidate) == placement) return candidate;
  }
  Log("Did not find a local placement for backend string " + placement);
  return {};
}

AdvertisementManager::Extras AdvertisementManager::GachaExtras(const std::string& gachaId, int16_t buttonId,
                                                               const std::string& recipeId) {
  return {{"placement", GetPlacementStringFromEnum(EAdPlacement::Gacha)},
          {"gachaId", gachaId},
          {"buttonId", std::to_string(buttonId)},
          {"recipeId", recipeId}};
}
AdvertisementManager::Extras AdvertisementManager::StoreOfferExtras(const std::string& offerId) {
  return {{"placement", GetPlacementStringFromEnum(EAdPlacement::StoreOffer)},
          {"storeOfferId", offerId},
          {"multiplier", "1"}};
}
AdvertisementManager::Extras AdvertisementManager::HomeScreenTotemExtras() {
  return {{"placement", GetPlacementStringFromEnum(EAdPlacement::HomeScreenTotem)}};
}

static void SetOpportunity(const StateController<EAdvertisementState>& ads, EAdPlacement placement,
                           int32_t opportunity) {
  if (ads.State != NotInitialized) return Ads()->SetPlacementOpportunity(PlacementOf(placement), opportunity);
  Log("Cannot set placement " + Engine::EnumName(placement) + " opportunity " + std::to_string(opportunity) +
      ". API not initialized");
}
void AdvertisementManager::SetVideoAdsOpportunity(EAdPlacement placement, int32_t opportunity) {
  SetOpportunity(RewardedVideo, placement, opportunity);
}
void AdvertisementManager::SetOfferWallOpportunity(EAdPlacement placement, int32_t opportunity) {
  SetOpportunity(OfferWall, placement, opportunity);
}

bool AdvertisementManager::IsRewardedPlacementAvailable(EAdPlacement placement) {
  return Initialized() && Ads()->IsRewardedAvailable(PlacementOf(placement));
}
bool AdvertisementManager::IsOfferWallPlacementAvailable(EAdPlacement placement) {
  return Initialized() && Ads()->IsOfferWallAvailable(PlacementOf(placement));
}

// ---- Popups

// Shows a message above the popup that offers the video, so that closing it leads back there. Popups on this layer have
// no guard of their own against a tap that was meant for the screen below, hence BlockSpam.
static void ShowMessage(const char* title, const char* message) {
  UIManagerUtils::MessageBox({.Title = title, .Message = message}, UILayerConstants::LAYER_THREE);
  SpamBlocker::BlockSpam();
}

void AdvertisementManager::ShowUnavailableAdsPopup() {
  ShowMessage("video_ads_locked_title_loc_key", "video_ads_locked_message_loc_key");
}
void AdvertisementManager::ShowInboxMessagePopup() { ShowMessage("videoads_popup_title", "videoads_popup_inbox"); }
void AdvertisementManager::ShowVideoAdsFailMessagePopup() {
  ShowMessage("video_ads_load_failed_title", "video_ads_load_failed_message");
}
void AdvertisementManager::ShowClaimFailAdsPopup(const std::vector<std::shared_ptr<GIItemDropEntity>>& given) {
  const char* title = "video_ads_claim_failed_title";
  if (!given.empty()) return The<RewardPopupFacade>()->ShowRewardsPopup(Localized(title), given, "");
  ShowMessage(title, "video_ads_claim_failed_message");
}

// ---- Events of the SDK

namespace {

// An ad counts as failed if the SDK reports nothing for some time after the request to show it.
struct ShowLimit {
  void Begin(AdvertisementManager::Action isOver) {
    End();
    _waiting = EventProxy::InvokeLater(Engine::Seconds(5), isOver);
  }
  void End() { EventProxy::StopCoroutine(std::exchange(_waiting, {})); }

 private:
  Engine::RoutineHandle _waiting;
};
ShowLimit _videoLimit, _offerWallLimit;

void SetMuted(bool isMuted) {
  const auto mixer = AudioMixerController::Instance();
  if (mixer) isMuted ? mixer->Mute() : mixer->UnMute();
}

void ChangeVideo(EAdvertisementState state) {
  _videoLimit.End();
  if (state != Shown) SetMuted(false);
  AdvertisementManager::RewardedVideo.ChangeState(state);
}
AdvertisementManager::Action _earned;  // claims the last video's reward, once

void EndOfferWall() {
  _offerWallLimit.End();
  SetMuted(false);
}
const QuibSceneManager::ResetStep _reset(5, [] {
  EndOfferWall();  // the reset stops the timers that would unmute the game
  _earned = {};
});

void HandleInitialized() { AdvertisementManager::RewardedVideo.ChangeState(Initialized); }

void ListenToVideos(IAdsApi& ads) {
  static const IAdsApi::Callback isAvailable = [] { AdvertisementManager::RewardedVideo.ChangeState(Available); };
  ads.RemoveOnRewardedAvailable(isAvailable);  // a reset of the game leaves the listener in the SDK
  ads.SetOnRewardedAvailable(isAvailable);
  ads.SetOnRewardedShown([] { ChangeVideo(Shown); });
  ads.SetOnRewardedShowFailed([](const std::string& reason) {
    Log("A rewarded video has failed: " + reason);
    ChangeVideo(ShowFailed);
  });
  ads.SetOnRewardedRewardGiven([](const Kestrix::Ads::Reward&) {
    ChangeVideo(RewardGiven);
    std::exchange(_earned, {})();
  });
  ads.SetOnRewardedFinished([] {
    _videoLimit.End();
    SetMuted(false);
    AdvertisementManager::OnRewardedVideoFinished.Raise();
  });
}

void ListenToOfferWall(IAdsApi& ads) {
  static const IAdsApi::Callback isAvailable = [] { AdvertisementManager::OfferWall.ChangeState(Available); };
  ads.RemoveOnOfferWallAvailable(isAvailable);
  ads.SetOnOfferWallAvailable(isAvailable);
  ads.SetOnOfferWallShown([] {
    _offerWallLimit.End();
    AdvertisementManager::OfferWall.ChangeState(Shown);
  });
  ads.SetOnOfferWallShowFailed([](const std::string& reason) {
    Log("The offer wall has failed: " + reason);
    EndOfferWall();
  });
  ads.SetOnOfferWallFinished([] {
    AdvertisementManager::OfferWall.ChangeState(RewardGiven);
    EndOfferWall();
  });
  if (const auto more = Kestrix::Ads::AdsPackage::AdsExperimentalApi) {
    more->SetOnOfferWallInitSuccess([] { AdvertisementManager::OfferWall.ChangeState(Initialized); });
    more->SetOnOfferWallInitFailure([] { AdvertisementManager::OfferWall.ChangeState(NotInitialized); });
  }
}

}  // namespace

// ---- The start

static void CheckPendingAdDeliveries();

bool AdvertisementManager::Initialized() { return Ads() && Ads()->IsInitialized(); }

void AdvertisementManager::Initialize() {
  OfferWall.ChangeState(NotInitialized);
  RewardedVideo.ChangeState(NotInitialized);
  CheckPendingAdDeliveries();
  const auto ads = Ads();
  if (!ads) return;
  const bool hasStarted = Initialized();
  ads->SetOnInitializationFinished(&HandleInitialized);
  ListenToVideos(*ads);
  ListenToOfferWall(*ads);
  ads->Init(!Kestrix::CommonConfig::GetConfig().IsProductionMode());
  if (!hasStarted) return;
  // Needed only after a reset of the game: the SDK doesn't report again that it has started or which ads are loaded.
  HandleInitialized();
  if (std::ranges::any_of(_allPlacements, &IsRewardedPlacementAvailable)) RewardedVideo.ChangeState(Available);
  if (IsOfferWallPlacementAvailable(EAdPlacement::StoreOfferWall)) OfferWall.ChangeState(Available);
}

// ---- Showing ads

void AdvertisementManager::ExecuteIfPlacementAvailable(EAdPlacement placement, const Action& action) {
  IsRewardedPlacementAvailable(placement) ? action() : ShowUnavailableAdsPopup();
}

static std::string ProblemOfVideo(EAdPlacement placement) {  // "" if there is none
  if (!AdvertisementManager::Initialized()) return "Cannot show rewarded video: API not initialized.";
  if (AdvertisementManager::RewardedVideo.State != Available) return "Trying to show a not loaded rewarded video.";
  if (AdvertisementManager::IsRewardedPlacementAvailable(placement)) return "";
  return "Reward video placement " + Engine::EnumName(placement) +
         " not available. Not loaded yet or limit was reached";
}

void AdvertisementManager::ShowRewardedVideo(EAdPlacement placement, const Extras& extras, Action notShown,
                                             Action earned) {
  if (const std::string problem = ProblemOfVideo(placement); !problem.empty()) {
    notShown();
    ShowVideoAdsFailMessagePopup();
    return Log(problem);
  }
  Placement& place = PlacementOf(placement);
  if (!extras.empty()) {
    place.Extras.emplace();
    for (const auto& [name, value] : extras) (*place.Extras)[name] = value;
  }
  SetMuted(true);
  _videoLimit.Begin([notShown = std::move(notShown)] {
    SetMuted(false);
    notShown();
    ShowVideoAdsFailMessagePopup();
  });
  _earned = std::move(earned);
  Ads()->ShowRewarded(place);
}

void AdvertisementManager::ShowOfferWall() {
  if (!Initialized()) return Log("Cannot show OfferWall: API not initialized.");
  if (OfferWall.State != Available) return Log("Trying to show a not loaded offer wall.");
  if (!IsOfferWallPlacementAvailable(EAdPlacement::StoreOfferWall)) {
    return Log("Offer wall placement StoreOfferWall not available. Not loaded yet or limit was reached");
  }
  SetMuted(true);
  _offerWallLimit.Begin(&EndOfferWall);
  Ads()->ShowOfferWall(PlacementOf(EAdPlacement::StoreOfferWall));
}

// ---- Rewards that the server keeps for the player

static std::map<EAdPlacement, int32_t> _pendingAdDeliveries;
static std::vector<AdvertisementManager::Action> _waitForPendingAds;
static Engine::RoutineHandle _nextCheck;

int32_t AdvertisementManager::PendingAdDeliveries(EAdPlacement placement) { return _pendingAdDeliveries[placement]; }
void AdvertisementManager::DecreasePendingAdsDelivery(EAdPlacement placement) {
  int32_t& count = _pendingAdDeliveries[placement];
  count = std::max(count - 1, 0);
}

static void HandlePendingAds(const Client::TPlayerHasPendingAdsDeliveryResponse& response) {
  _pendingAdDeliveries.clear();
  for (const auto& [name, count] : response.PlacementsWithPending) {
    if (const auto placement = AdvertisementManager::GetPlacementFromBackendString(name))
      _pendingAdDeliveries[*placement] = count;
  }
  for (const AdvertisementManager::Action& callback : std::exchange(_waitForPendingAds, {})) callback();
}

static void CheckPendingAdDeliveries() {
  const Engine::Ref<AdvertisementServiceOnline> service = ServiceLookup();
  service->GetPendingAdDeliveries(&HandlePendingAds,
                                  [] { AdvertisementManager::ScheduleCheckForPendingAdDeliveries({}); });
}

void AdvertisementManager::ScheduleCheckForPendingAdDeliveries(const Action& callback) {
  if (callback && std::ranges::find(_waitForPendingAds, callback) == _waitForPendingAds.end()) {
    _waitForPendingAds.push_back(callback);
  }
  if (!_nextCheck.IsRunning()) _nextCheck = EventProxy::InvokeLater(Engine::Seconds(10), &CheckPendingAdDeliveries);
}

}  // namespace Quib
