#include "source/Features/Arena/Lobby/BaseArenaTournamentViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Arena/ArenaInfoPopupContext.h"
#include "source/Features/Arena/ArenaStates.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(BaseArenaTournamentViewModel, InitializableViewModel, IsLoadingAsset, HasTotem, CoverColor, RibbonColor,
         CoverImage, CoverMaterial, IsLoadingTotemImage, TotemImage, TotemImageMask, TotemDesaturation,
         IsLoadingBackgroundMaterial, BackgroundMaterial, Rewards, HasReward, ShowRewardsLoadingWheel, BattlesDone,
         BattlesCount, BattlesShare, _backgroundGrayEnginePath, _enableSaturationValue, _disabledSaturationValue);

void BaseArenaTournamentViewModel::SetData(const Engine::Any& data) {
  InitializableViewModel::SetData(data);
  const auto tournament = data.TryShare<ArenaTournamentInfo>();
  if (tournament || !_mustKeepPreviousContextWhenNull()) _tournament = tournament;
}

void BaseArenaTournamentViewModel::OnHide() {
  InitializableViewModel::OnHide();
  _art.Unload();
  _icon.Unload();
  _background.Unload();
  IsLoadingTotemImage = IsLoadingBackgroundMaterial = false;
  CoverImage = TotemImage = nullptr;
  CoverMaterial = BackgroundMaterial = nullptr;
  ClearRewards();
}

void BaseArenaTournamentViewModel::UpdateTournamentState() {
  _tournamentState = The<ArenaTournamentFacade>()->GetState(*_tournament);
}

void BaseArenaTournamentViewModel::CountBattles() {
  BattlesDone = _tournament->GetNumberOfAttackedBattles();
  BattlesCount = _tournament->MaxBattlesPerPlayer();
  BattlesShare = BattlesCount > 0 ? float(BattlesDone) / float(BattlesCount) : 0;
}

// ---- The art

void BaseArenaTournamentViewModel::LoadArt() {
  HasTotem = false;
  const auto show = [this, wheel = GuardFlag(IsLoadingAsset)](const ArenaTournamentAssets& art) { ShowArt(art); };
  _art.Load(*_tournament, Engine::Bind(this, show));
  const std::string background = _tournamentState == ETournamentState::Preview
                                     ? _backgroundGrayEnginePath
                                     : _tournament->GetBackgroundAssetPath(*The<AssetFacade>());
  Load(_background, background, BackgroundMaterial, IsLoadingBackgroundMaterial);
}

void BaseArenaTournamentViewModel::ShowArt(const ArenaTournamentAssets& art) {
  const bool isPreview = _tournamentState == ETournamentState::Preview;
  CoverColor = isPreview ? art.CoverGrayColor : art.CoverColor;
  RibbonColor = art.RibbonColor;
  CoverMaterial = art.CoverMaterial;
  HasTotem = art.TotemMask != nullptr;
  if (HasTotem) {
    CoverImage = art.Cover;
    TotemImageMask = art.TotemMask;
    TotemDesaturation = isPreview ? _disabledSaturationValue : _enableSaturationValue;
  }
  const std::string icon = _tournament->GetIconAssetPath(*The<AssetFacade>());
  Load(_icon, icon, HasTotem ? TotemImage : CoverImage, IsLoadingTotemImage);
}

// The loading wheel also stops if there is no picture.
template <class T>
void BaseArenaTournamentViewModel::Load(BundleAssetContainer<T>& place, const std::string& path,
                                        PropertyBinding<Engine::Ref<T>>& shown, PropertyBinding<bool>& isLoading) {
  isLoading = true;
  place.OnAssetLoaded = Engine::Bind(this, [&shown, &isLoading](const Engine::Ref<T>& asset) {
    shown = asset;
    isLoading = false;
  });
  place.Load(path);
}

// ---- The rewards of a place

void BaseArenaTournamentViewModel::LoadLeague(Engine::Callback<void()> then) {
  if (!_tournament->UsesRewardsPerLeague()) return then();
  const auto leagues = The<LeaderboardFacade>();
  const auto callback = _league.MakeCallback([then](const auto&...) { then(); });
  leagues->GetLeagueRankInfo(leagues->GetLeaderboardId(PlayerFeatureType::ArenaTournaments), "", callback, callback);
}

void BaseArenaTournamentViewModel::LoadRewards(int32_t rank, bool enableSpecial) {
  using Drops = ArenaTournamentFacade::RewardDrops;
  const auto leagues = The<LeaderboardFacade>();
  const auto* reward = _tournament->GetRankRewards(
      leagues->GetPlayerLeagueId(leagues->GetLeaderboardId(PlayerFeatureType::ArenaTournaments)), rank);
  if (!reward || reward->RewardHashIdentifier.empty()) return ClearRewards();
  HasReward = true;
  auto show =
      _drops.MakeCallback([this, wheel = GuardFlag(ShowRewardsLoadingWheel)](const Drops& drops) { Rewards = drops; });
  The<ArenaTournamentFacade>()->GetArenaRewardDrops(reward->RewardHashIdentifier, enableSpecial, show,
                                                    [show](const std::string&) mutable { show(Drops()); });
}

void BaseArenaTournamentViewModel::ClearRewards() {
  _league.Forget();
  _drops.Forget();
  HasReward = false;
  Rewards = {};
}

void BaseArenaTournamentViewModel::OpenArenaInfoPopup(EArenaInfoPopupTab startTab) const {
  Morvent::UIManager::Instance().ChangeState(ArenaStates::ARENA_TOURNAMENT_INFO_POPUP,
                                             ArenaInfoPopupContext{_tournament, startTab});
}

}  // namespace Quib
