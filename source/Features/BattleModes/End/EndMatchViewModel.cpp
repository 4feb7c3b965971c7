#include "source/Features/BattleModes/End/EndMatchViewModel.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Bindings/RewardScreenMessages.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Util/TimeFormat.h"
#include "source/Features/BattleModes/End/EndMatchCameraBehaviour.h"
#include "source/Features/BattleModes/EndMatchFacade.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Features/Rewards/RewardInjection.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(EndMatchViewModel, ViewModel, IsCampaign, IsCompetitive, IsVictory, Star1, Star2, Star3, HasRewards,
         UseGridLayout, Rewards, GridRewards, HasTrophyUpdate, WonCrate, Crate, RewardLimitReached, Trophies,
         RewardLimitRefreshTime, ResponseReceived, TrophyShowEnded, CrateShowStarted, CrateShowEnded, OnEndMatchBinding,
         OnStarInAnimation, OnShowStarsFinished, OnTrophyAnimationFinished, StartCrateAnimation, OnScrolledRewards);

void EndMatchViewModel::OnShow() {
  _endMatchFacade = The<EndMatchFacade>();
  _endMatchSystem = The<EndMatchSystem>();
  _stage = _endMatchSystem->Stage();
  if (_endMatchFacade->IsOnEndMatch) {
    OnEndMatchBinding = true;
    if (!_endMatchSystem->WaitingFinishedRequest) OnEndMatchRequestSuccess();
    return;
  }
  _endMatchFacade->StartEndMatch();
  ViewModel::OnShow();
  IsCompetitive = _stage && _stage->UpdatesTrophies();
  IsCampaign = !IsCompetitive;
  IsVictory = _endMatchSystem->IsVictory;
  _endMatchSystem->CallAfterResponse(Engine::Bind<&EndMatchViewModel::OnEndMatchRequestSuccess>(this));
}

void EndMatchViewModel::HandleDestruction() {
  ViewModel::HandleDestruction();
  if (_endMatchFacade) _endMatchFacade->ResetIsOnEndMatch();  // in case the way out hasn't done it
  _stage = nullptr;
  ClearBindings();
  if (IsShown()) OnHide();
}

// ---- The server's answer

void EndMatchViewModel::OnEndMatchRequestSuccess() {
  if (!IsActiveAndEnabled()) return;
  ResponseReceived = true;
  SetEndMatchValueBindings();
}

void EndMatchViewModel::SetEndMatchValueBindings() {
  const int32_t stars = _endMatchSystem->Stars;
  Star1 = stars > 0;
  Star2 = stars > 1;
  Star3 = stars > 2;
  if (!_stage) return;
  if (_stage->UpdatesTrophies()) ShowTrophies();
  if (_stage->DeliversRewards() && !RewardLimitReached && !_endMatchSystem->Rewards.empty()) RequestRewards();
}

void EndMatchViewModel::ShowTrophies() {
  HasTrophyUpdate = true;
  _isWaitingForTrophies = true;
  Trophies = _endMatchSystem->Trophies;
  WonCrate = _endMatchSystem->WonCrate;
  Crate = _stage->GetCrate();
  RewardLimitReached = _endMatchSystem->AtRewardLimit;
  const int64_t milliseconds = _endMatchSystem->NextRewardReset - The<GlobalTimeFacade>()->ServerTime();
  RewardLimitRefreshTime = TimeFormat::FormatTime(int32_t(milliseconds / 1000), *The<LocalizationService>());
}

// Loads the tables of rewards for their ids: events use them to add their points to the rewards.
void EndMatchViewModel::RequestRewards() {
  HasRewards = true;
  const auto hashes = _stage->GetRewardsHashReference(_endMatchSystem->Stars);
  const Engine::Callback<void()> showReceived =
      Engine::Bind(this, [this, rewards = _endMatchSystem->Rewards] { ShowRewards(rewards); });
  if (hashes.empty()) return showReceived();
  The<RewardsFacade>()->ListRewardHashInfo(hashes, Engine::Bind<&EndMatchViewModel::ApplyTables>(this), showReceived);
}

void EndMatchViewModel::ApplyTables(const RewardsFacade::Tables& tables) {
  std::vector<std::string> rewardIds;
  for (const auto& [hash, table] : tables) rewardIds.push_back(table->RewardId);
  ShowRewards(The<RewardInjection>()->GetUpdatedRewards(rewardIds, _endMatchSystem->Rewards));
}

void EndMatchViewModel::ShowRewards(const Drops& rewards) {
  UseGridLayout = rewards.size() > GRID_LAYOUT_LIMIT_COUNT;
  (UseGridLayout ? GridRewards : Rewards) = rewards;
}

// ---- The animations

void EndMatchViewModel::OnTrophyAnimationFinished() {
  if (IsActiveAndEnabled() && std::exchange(_isWaitingForTrophies, false)) TrophyShowEnded = true;
}

void EndMatchViewModel::StartCrateAnimation() {
  if (const auto camera = Owner().Find<EndMatchCameraBehaviour>()) {
    camera->StartShowCrate(Engine::Bind<&EndMatchViewModel::OnCrateAnimationFinished>(this));
  }
  CrateShowStarted = true;
}
void EndMatchViewModel::OnCrateAnimationFinished() {
  if (IsActiveAndEnabled()) CrateShowEnded = true;
}

void EndMatchViewModel::OnScrolledRewards() {
  Morvent::MessageRouter::RaiseMessage(RewardScreenBackgroundClickMessage());
}

}  // namespace Quib
