#include "source/Features/Arena/Claim/ArenaTournamentClaimRewardsViewModel.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "framework/Frames/EventProxy.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Features/Rewards/RewardPopupFacade.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ArenaTournamentClaimRewardsViewModel, InitializableViewModel, PlayerPosition, RibbonColor, ParticleColor,
         MaskAmountColor, ArenaTitle, Subtitle, MaskRewardAmount, MaskItem, TotalMaskAmount, IsOnTop3, HasFirstPlayer,
         HasSecondPlayer, HasThirdPlayer, EnableArenaTitle, EnableArenaRanking, IsLoadingAsset, ShowMaskReward,
         PointsImagePath, SingleRewardScale, MultipleRewardScale, OnSkipLeaderboardAnimation, _parentAnimator,
         _animator, _firstPlayerHelper, _secondPlayerHelper, _thirdPlayerHelper, _fourthPlayerHelper,
         _particleColorsByPosition, _lostMasksColor, _neutralMasksColor, _fullLeaderboardDelay, _shortLeaderboardDelay,
         _currentMaskDelay, _singleTazoScale, _multipleTazoScale, _defaultSingleTazoScale, _defaultMultipleTazoScale);

template <class T>
static std::optional<T> ContextOf(const Engine::Any& data) {
  const T* context = data.As<T>();
  return context ? std::optional(*context) : std::nullopt;
}

void ArenaTournamentClaimRewardsViewModel::SetData(const Engine::Any& data) {
  InitializableViewModel::SetData(data);
  _claim = ContextOf<ArenaClaimRewardsContext>(data);
  _milestone = ContextOf<ArenaClaimMilestoneRewardsContext>(data);
  UpdateTazoObjectScale();
}

void ArenaTournamentClaimRewardsViewModel::ResetData(const Engine::Any& data) {
  InitializableViewModel::ResetData(data);
  UpdateTazoObjectScale();
  if (_claim || _milestone) EnableArenaRanking = false;
}

void ArenaTournamentClaimRewardsViewModel::UpdateTazoObjectScale() {
  const bool isMine = _claim || _milestone;
  SingleRewardScale = isMine ? _singleTazoScale : _defaultSingleTazoScale;
  MultipleRewardScale = isMine ? _multipleTazoScale : _defaultMultipleTazoScale;
}

void ArenaTournamentClaimRewardsViewModel::OnShow() {
  InitializableViewModel::OnShow();
  if (!_parentAnimator) _parentAnimator = Owner().Find<Engine::Animator>();
  EnableArenaTitle = _claim || _milestone;
  EnableArenaRanking = _claim.has_value();
  if (_claim) return OnShowClaimState();
  if (_milestone) OnShowMilestoneContext();
}

void ArenaTournamentClaimRewardsViewModel::OnHide() {
  InitializableViewModel::OnHide();
  for (auto* routine : {&_waitsForRewards, &_countsMasks}) Engine::Routines::Stop(*routine);
  _art.Unload();
  DownloadableAssetHelper::DownloadAndFillRawImage("", this, PointsImagePath);
  _claim.reset();
  _milestone.reset();
}

void ArenaTournamentClaimRewardsViewModel::LoadArt(const ArenaTournamentInfo& tournament) {
  RibbonColor = Engine::Color{1, 1, 1, 0};  // hides the last tournament's colour
  _art.Load(tournament, Engine::Bind(this, [this, wheel = GuardFlag(IsLoadingAsset)](const ArenaTournamentAssets& art) {
              RibbonColor = art.RibbonColor;
            }));
}

// ---- The end of a tournament

void ArenaTournamentClaimRewardsViewModel::OnShowClaimState() {
  const ArenaTournamentInfo& tournament = *_claim->Tournament;
  _isSkipped = false;
  const auto announce = [this] {
    if (!_animator || !_claim) return;
    _animator->SetBool("isTop3", _claim->IsOnTop3());
    _animator->SetBool("has_rewards", _claim->HasRewards());
  };
  Morvent::EventProxy::InvokeNextFrame(Engine::Bind(this, announce), this);
  ArenaTitle = tournament.TitleLocKey();
  Subtitle = "arena_claim_final_standings";
  PlayerPosition = _claim->PlayerPosition;
  IsOnTop3 = _claim->IsOnTop3();
  ParticleColor = GetPositionColor(_claim->PlayerPosition);
  UpdateCompetitors(_claim->Competitors);
  DownloadableAssetHelper::DownloadAndFillRawImage(tournament.ScorePointsIconUrl, this, PointsImagePath);
  LoadArt(tournament);
  _waitsForRewards = StartRoutine(WaitAndTryShowRewards(_fullLeaderboardDelay));
  UpdateMasksAmount();
}

Engine::Color ArenaTournamentClaimRewardsViewModel::GetPositionColor(int32_t position) const {
  const auto& colors = _particleColorsByPosition;
  if (colors.empty()) return {0, 0, 0, 0};
  return colors[size_t(std::clamp(position, 1, int32_t(colors.size()))) - 1];
}

void ArenaTournamentClaimRewardsViewModel::UpdateCompetitors(
    std::vector<TournamentLobbyCompetitorContext> competitors) {
  std::ranges::stable_sort(competitors, {}, &TournamentLobbyCompetitorContext::Rank);
  HasFirstPlayer = !competitors.empty();
  HasSecondPlayer = competitors.size() > 1;
  HasThirdPlayer = competitors.size() > 2;
  const StaticViewModelsHelper* rows[] = {&_firstPlayerHelper, &_secondPlayerHelper, &_thirdPlayerHelper,
                                          &_fourthPlayerHelper};
  for (size_t i = 0; i < std::size(rows); ++i) {
    if (i < competitors.size()) {
      rows[i]->SetData(Engine::Any(competitors[i]), /*onShow=*/true);
    } else {
      rows[i]->DeactivateAll();
    }
  }
}

void ArenaTournamentClaimRewardsViewModel::UpdateMasksAmount() {
  ShowMaskReward = _claim->ShowMasks;
  if (!_claim->ShowMasks) return;
  const auto leagues = The<LeaderboardFacade>();
  const int32_t masks = _claim->Masks;
  MaskItem = leagues->GetRewardEloItemByFeature(PlayerFeatureType::ArenaTournaments);
  MaskAmountColor = masks < 0 ? _lostMasksColor : _neutralMasksColor;
  MaskRewardAmount = (masks < 0 ? "" : "+") + std::to_string(masks);
  const int32_t current = leagues->GetCurrentEloAmount(leagues->GetLeaderboardId(PlayerFeatureType::ArenaTournaments));
  const int32_t before = current > 0 ? std::max(current - masks, 0) : current;
  TotalMaskAmount = RollingValueContext{.Value = float(before), .SetImmediate = true};
  const auto roll = [this, current] { TotalMaskAmount = RollingValueContext{.Value = float(current)}; };
  _countsMasks = Morvent::EventProxy::InvokeLater(Engine::Seconds(_currentMaskDelay), Engine::Bind(this, roll), this);
}

// ---- The player's rewards

Engine::Routine ArenaTournamentClaimRewardsViewModel::WaitAndTryShowRewards(float delay) {
  co_await Engine::RealSeconds(delay);
  _waitsForRewards = {};
  if (_claim->HasRewards()) {
    ShowRewardsContext();
  } else if (_parentAnimator) {
    _parentAnimator->SetTrigger("continue");
  }
}

void ArenaTournamentClaimRewardsViewModel::OnSkipLeaderboardAnimation() {
  if (_isSkipped || !_waitsForRewards.IsRunning()) return;
  _isSkipped = true;
  if (_animator) _animator->SetTrigger("Pressed");
  Engine::Routines::Stop(_waitsForRewards);
  _waitsForRewards = StartRoutine(WaitAndTryShowRewards(_shortLeaderboardDelay));
}

void ArenaTournamentClaimRewardsViewModel::ShowRewardsContext() {
  const ArenaClaimRewardsContext claim = *_claim;  // a copy, because closing this screen clears _claim
  const std::string title = Localized(claim.Tournament->TitleLocKey());
  Morvent::UIManager::Instance().DisableLayer(UILayerConstants::RANKING_LEADERBOARDS_LAYER);
  The<RewardPopupFacade>()->ShowRewardsPopup(title, claim.Rewards, "");
}

void ArenaTournamentClaimRewardsViewModel::OnShowMilestoneContext() {
  const ArenaTournamentInfo& tournament = *_milestone->Tournament;
  ArenaTitle = tournament.TitleLocKey();
  Subtitle = Localized("arena_lobby_milestone_title", _milestone->MilestoneNumber);
  LoadArt(tournament);
  if (_parentAnimator) _parentAnimator->SetTrigger("continue");  // the animation goes on after the rewards
  The<RewardPopupFacade>()->ShowRewardsPopup(_milestone->ShopPurchasedItemGroup);
}

}  // namespace Quib
