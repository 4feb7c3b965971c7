#include "source/Features/Leaderboards/News/LeagueSeasonEndOrPromotionViewModel.h"

#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Bindings/RewardScreenMessages.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Features/Leaderboards/LeaderboardMessages.h"
#include "source/Features/Tutorial/TutorialFacade.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/Models/GIReward.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(LeagueSeasonEndOrPromotionViewModel, BaseLeagueChangingViewModel, LeagueImage, HasNoImage, RewardsListBinding,
         HasRewards, TriggerAnimationIn, TriggerAnimationNext, SkipAnimation, TriggerInConfirmAnimation,
         TriggerInstantInConfirmAnimation, TriggerOutConfirmAnimation, ShowRibbonTitle, ShowLeaguePaletteElements,
         RibbonTitleLocKey, LeagueChangeTitle, IsEndOfSeason, IsArenaTournament, LeagueChangeMaterialIndex,
         LeagueBannerName, LeagueNumber, ShowLeagueNumber, CanConfirm, OnConfirmPressed, OnBackgroundClick,
         OnPopupAnimationIn, OnIdleAnimationStart, OnShowOnlyRewardsAnimationStart, OnPopupAnimationOutNewArena);

using Self = LeagueSeasonEndOrPromotionViewModel;

static constexpr float _rewardInterval = 0.13f, _longestClip = 5;  // seconds

// ---- Lifecycle

void Self::Initialize() { ListenWhileShown<&Self::HandleBackgroundClick>(this); }

void Self::SetData(const Engine::Any& data) {
  BaseLeagueChangingViewModel::SetData(data);
  _message = data;
}

// The queue sends the next news while the popup still shows the last ones.
void Self::ResetData(const Engine::Any& data) {
  if (!data.As<LeaguePromotionMessage>() && !data.As<LeagueEndOfSeasonMessage>()) return;
  _message = data;
  ShowMessage();
}

void Self::OnShow() {
  BaseLeagueChangingViewModel::OnShow();
  TriggerAnimationIn = CanConfirm = false;
  Morvent::EventProxy::InvokeNextFrame(Engine::Bind<&Self::ShowMessage>(this));
}

void Self::OnHide() {
  BaseLeagueChangingViewModel::OnHide();
  StopRoutine(_waitsForClip);
  TriggerOutConfirmAnimation = false;
  ShowNext();
  _isLastPopup = false;  // a popup that closes before ShowMessage has run doesn't open the leagues
  HasRewards = SkipAnimation = TriggerAnimationNext = false;
  TriggerInConfirmAnimation = TriggerInstantInConfirmAnimation = CanConfirm = false;
  _message = {};
}

// After the last promotion the player is led to the leagues.
void Self::ShowNext() {
  if (_isLastPopup && The<TutorialFacade>()->IsTutorialCompleted()) {
    const auto feature = The<LeaderboardFacade>()->GetLeaderboardFeature(_claim.LeaderboardId);
    The<EventLeaderboardFacade>()->GoToCompetitiveLeaderboard(feature);
  } else {
    The<QueueService>()->TryExecute();
  }
}

// ---- The news

void Self::ShowMessage() {
  if (!IsShown()) return;
  StopRoutine(_waitsForClip);
  TriggerAnimationNext = SkipAnimation = TriggerInstantInConfirmAnimation = false;
  LeagueImage = nullptr;  // so that the new name is never shown under the previous league's crest
  HasNoImage = false;
  if (const auto* promotion = _message.As<LeaguePromotionMessage>()) {
    ShowPromotion(*promotion);
  } else if (const auto* season = _message.As<LeagueEndOfSeasonMessage>()) {
    ShowSeason(*season);
  }
}

void Self::ShowPromotion(const LeaguePromotionMessage& message) {
  const auto* reward = message.Rewards ? message.Rewards->Find(ELeaderboardRewardType::Promotion) : nullptr;
  _hasRewards = message.IsNewMaxLeague && reward && reward->Reward;
  _isLastPopup = message.IsLastPromotion;
  _isSkippable = true;
  _claim = {message.Info->LeaderboardId, message.Info->LeagueId, _hasRewards ? reward->Reward->Id() : ""};
  IsEndOfSeason = ShowRibbonTitle = ShowLeaguePaletteElements = false;
  LeagueChangeTitle = "league_celebration_top_title";
  LeagueChangeMaterialIndex = 0;
  ShowRewards(_hasRewards ? RewardHelper::GetRewardDrops(*reward->Reward) : RewardHelper::Drops());
  LoadLeague(message.Info);
  TriggerAnimationIn = true;
  _waitsForClip = StartRoutine(ShowConfirmAnyway());
}

// If the new season no longer has the player's league, only its name and picture are missing.
void Self::ShowSeason(const LeagueEndOfSeasonMessage& message) {
  const auto& league = message.LastLeagueInfo;
  const auto textOf = [&](const char* key) {
    return Localized(StringUtils::TryFormat(key, league->LeagueNameLocalizationKey));
  };
  _hasRewards = true;
  _isLastPopup = _isSkippable = false;
  _newSeasonLeague = message.Info;
  _claim = {message.LeaderboardId, "", ""};
  HasRewards = true;
  LeagueBannerName = league ? textOf("leaderboard_banner_{0}") : "";
  ShowLeagueNumber = league && !league->NextLeagueId.empty();
  LeagueNumber = ShowLeagueNumber ? textOf("leaderboard_banner_number_{0}") : "";
  IsArenaTournament =
      The<LeaderboardFacade>()->GetLeaderboardFeature(message.LeaderboardId) == PlayerFeatureType::ArenaTournaments;
  ShowRibbonTitle = ShowLeaguePaletteElements = true;
  RibbonTitleLocKey =
      IsArenaTournament ? "arena_end_of_season_reward_screen_title" : "brawl_end_of_season_reward_screen_title";
  // The text ends with the league's name.
  LeagueChangeTitle = league ? "arena_end_of_season_reward_screen_subtitle" : "";
  LeagueChangeMaterialIndex = 1;
  IsEndOfSeason = true;
  ShowRewards(message.Rewards ? RewardHelper::GetRewardDrops(*MakeItem<GIReward>(*message.Rewards))
                              : RewardHelper::Drops());
  LoadLeague(league);
  TriggerAnimationIn = true;
  ShowConfirm(false);
}

void Self::ShowRewards(const RewardHelper::Drops& drops) {
  _rewards->assign(drops.begin(), drops.end());
  _rewards->Interval = _rewardInterval;
  RewardsListBinding = _rewards;
}

void Self::OnLeagueAssetLoaded(const LeaderboardLeagueAssets& assets, const std::string& leagueAssetId) {
  BaseLeagueChangingViewModel::OnLeagueAssetLoaded(assets, leagueAssetId);
  LeagueImage = assets.Pallete ? assets.Pallete->MainImage : nullptr;
  HasNoImage = !LeagueImage.Value();
}

// ---- The clip

void Self::OnPopupAnimationIn() { HasRewards = _hasRewards; }

void Self::OnIdleAnimationStart() {
  _isSkippable = false;
  if (!_hasRewards && !TriggerInstantInConfirmAnimation) ShowConfirm(false);
}
void Self::OnShowOnlyRewardsAnimationStart() {
  _isSkippable = false;
  if (!TriggerInstantInConfirmAnimation) ShowConfirm(false);
}

void Self::OnPopupAnimationOutNewArena() {
  LeagueImage = nullptr;
  LoadLeague(_newSeasonLeague);
  _hasRewards = false;
  HasRewards = false;
  ShowRibbonTitle = true;
  ShowLeaguePaletteElements = false;
  RibbonTitleLocKey = "arena_season_announcement_screen_title";
  LeagueChangeTitle = _newSeasonLeague ? "arena_season_announcement_screen_subtitle" : "";
  ShowConfirm(true);
}

void Self::ShowConfirm(bool isInstant) {
  (isInstant ? TriggerInstantInConfirmAnimation : TriggerInConfirmAnimation) = true;
  CanConfirm = true;
}

// A clip that fails would otherwise leave the player without the button.
Engine::Routine Self::ShowConfirmAnyway() {
  co_await Engine::RealSeconds(_longestClip);
  if (CanConfirm) co_return;
  HasRewards = _hasRewards;
  ShowConfirm(true);
}

// ---- Buttons

void Self::OnBackgroundClick() { Morvent::MessageRouter::RaiseMessage(RewardScreenBackgroundClickMessage{}); }

void Self::HandleBackgroundClick(const RewardScreenBackgroundClickMessage&) {
  if (!std::exchange(_isSkippable, false) || SkipAnimation) return;
  SkipAnimation = true;
  HasRewards = _hasRewards;
  _rewards->Interval = 0;
  RewardsListBinding.ForceBindingNotification();
  TriggerInConfirmAnimation = true;
  ShowConfirm(true);
}

// At a season's end the first tap claims the rewards, and the clip continues with the new league.
void Self::OnConfirmPressed() {
  const auto leaderboards = The<LeaderboardFacade>();
  if (IsEndOfSeason && !TriggerAnimationNext) {
    TriggerAnimationNext = true;
    return leaderboards->ClaimEndOfSeasonReward(_claim.LeaderboardId, {});
  }
  TriggerInstantInConfirmAnimation = false;
  TriggerOutConfirmAnimation = true;
  if (_hasRewards && !IsEndOfSeason) {
    leaderboards->ClaimPromotionReward(_claim.LeaderboardId, _claim.LeagueId, _claim.RewardId, {});
  }
  The<QueueService>()->IgnoreNextTrigger();
  Morvent::UIManager::Instance().DisableLayer(UILayerConstants::LAYER_ONE);
}

}  // namespace Quib
