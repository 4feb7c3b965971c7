#include "source/Features/Ads/Video/VideoAdsViewModel.h"

#include "framework/UI/UIManager.h"
#include "protocol/advertisements.h"
#include "source/Common/Assets/ConnectionStatus.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Ads/AdsStates.h"
#include "source/Features/Ads/AdvertisementFacade.h"
#include "source/Features/Ads/AdvertisementManager.h"
#include "source/Features/Rewards/RewardDropContext.h"
#include "source/Features/Rewards/RewardSystemHelper.h"
#include "source/Features/Rewards/RewardsStates.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Queue/ActionQueueCommands.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(VideoAdsViewModel, ViewModel, LoadedAd, Hidden, ShowVideo, ClosePopup);

using Ads = AdvertisementManager;
using Morvent::UIManager;

void VideoAdsViewModel::OnShow() {
  ViewModel::OnShow();
  Hidden = false;
  Ads::RewardedVideo.OnChanged.Add(Engine::Bind<&VideoAdsViewModel::UpdateState>(this));
  Ads::OnRewardedVideoFinished.Add(Engine::Bind<&VideoAdsViewModel::Unlock>(this));
  UpdateState(Ads::RewardedVideo.State);
}
void VideoAdsViewModel::OnHide() {
  ViewModel::OnHide();
  Ads::RewardedVideo.OnChanged.Remove(Engine::Bind<&VideoAdsViewModel::UpdateState>(this));
  Ads::OnRewardedVideoFinished.Remove(Engine::Bind<&VideoAdsViewModel::Unlock>(this));
  Unlock();
}
void VideoAdsViewModel::ClosePopup() { Quib::ClosePopup(*this); }

void VideoAdsViewModel::UpdateState(EAdvertisementState state) {
  switch (state) {
    case EAdvertisementState::NotInitialized:
      return ClosePopup();
    case EAdvertisementState::Initialized:
    case EAdvertisementState::Available:
      LoadedAd = state == EAdvertisementState::Available;
      return;
    case EAdvertisementState::ShowFailed:
      return Unlock();
    default:
      return;
  }
}

// ---- The video

static void ClaimReward();

void VideoAdsViewModel::ShowVideo() {
  if (!ConnectionStatus::HasConnection()) return UIManager::Instance().ChangeState(UIStateConstants::NO_INTERNET_POPUP);
  _lock = UIManagerUtils::Lock();
  Hidden = true;
  Ads::ShowRewardedVideo(EAdPlacement::HomeScreenTotem, {}, Engine::Bind<&VideoAdsViewModel::Unlock>(this),
                         &ClaimReward);
}

void VideoAdsViewModel::Unlock() {
  _lock = nullptr;
  Hidden = false;
}

// ---- Its reward

static void CheckNewVideos() {
  if (Ads::RewardedVideo.State == EAdvertisementState::Available &&
      Ads::IsRewardedPlacementAvailable(EAdPlacement::HomeScreenTotem)) {
    UIManager::Instance().ChangeState(AdsStates::VIDEOS_ADS_POPUP);
  } else {
    UIManager::Instance().DisableLayer(UILayerConstants::REWARD_SYSTEM_LAYER);
  }
}

static void ShowReward(const GIItemDropEntity::List& drops, bool isPredicted) {
  const RewardDropContext reward{.RewardId = Ads::VIDEO_ADS_REWARD_ID,
                                 .LocalizedTitleKey = Localized("videoads_popup_title"),
                                 .DropList = drops,
                                 .CloseAction = &CheckNewVideos,
                                 .IsPredicted = isPredicted};
  UIManager::Instance().ChangeState(RewardsStates::REWARD_SYSTEM_POPUP,
                                    RewardSystemHelper::ConvertFromRewardDropContext(reward));
}

// If the reward arrives during a battle, the player gets it at once, but the popup that shows it waits for the end.
static void ClaimReward() {
  const bool isFighting = UIManagerUtils::IsWaitingForBattle() || The<QuibStateManager>()->IsInVadovState();
  // Not the view model's own lock, because the popup may have closed before the response arrives.
  const SharedGuard lock = isFighting ? nullptr : UIManagerUtils::Lock(true);
  const auto showPopup = [isFighting, lock](const Engine::Callback<void()>& popup) {
    if (!isFighting) return popup();
    The<QueueService>()->Enqueue(std::make_shared<PatientCallbackCommand>(popup));
  };
  const auto handleReply =
      [showPopup, isFighting](const Client::TypedParsedServiceResponse<Client::TClaimAdRewardsResponse>& reply) {
        const auto claim = reply.ServiceResponse();
        if (!claim) return;
        showPopup([drops = GIItemDropEntity::ConvertListFromTItemDrop(claim->ModifiedItems), isFighting] {
          ShowReward(drops, !isFighting);
        });
      };
  const auto handleFailure = [showPopup](const GIItemDropEntity::List& given) {
    showPopup([given] { given.empty() ? Ads::ShowInboxMessagePopup() : ShowReward(given, false); });
  };
  The<AdvertisementFacade>()->GetVideoReward(Ads::HomeScreenTotemExtras(), handleReply, handleFailure);
  if (!UIManagerUtils::IsAtUIState(AdsStates::VIDEOS_ADS_POPUP)) return;  // the player may have closed it by now
  UIManager::Instance().DisableLayer(UILayerConstants::VIDEOS_ADS_POPUP_LAYER);
}

}  // namespace Quib
