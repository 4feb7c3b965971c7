#include "source/Features/AllianceWars/Celebration/AllianceWarsCelebrationViewModel.h"

#include "framework/UI/UIManager.h"
#include "protocol/error_codes.h"
#include "source/Features/AllianceWars/AllianceWarsStates.h"
#include "source/Features/AllianceWars/Celebration/WarRankingViewModels.h"
#include "source/Features/AllianceWars/Map/AllianceWarsStateController.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/AllianceWars/Models/WarOverallScoreStateInfo.h"
#include "source/Features/AllianceWars/Overview/EAllianceOverviewTabs.h"
#include "source/Features/Rewards/RewardPopupFacade.h"
#include "source/Game/Inventory/LostResponses.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AllianceWarsCelebrationViewModel, ViewModel, IsLoading, ShowClaimButton, AlternateTextTitle, AlternateTextMsg,
         OnClaimButtonPressed, OnAllianceRankInfoButtonClick, OnTopPlayersInfoButtonClick, _allianceRanking,
         _playerRanking);

using Controller = AllianceWarsStateController;
using enum EStateFlags;

void AllianceWarsCelebrationViewModel::OnShow() {
  ViewModel::OnShow();
  const auto wars = The<AllianceWarsFacade>();
  wars->OnPhaseChangedEvent.Add(Engine::Bind<&AllianceWarsCelebrationViewModel::HandlePhase>(this));
  wars->GetOverallScore(Engine::Bind(this, [this, wheel = GuardFlag(IsLoading)](const auto& score) {
    _allianceRanking->SetData(score->AlliancesRanking);
    _playerRanking->SetData(score->PlayersRanking);
  }));
  ShowClaim();
  const auto war = wars->GetCurrentEventData();
  if (war && war->GetCurrentPhaseDuration() > 0) _claimEnd.Set(war->GetCurrentPhaseEndTimestamp());
}

void AllianceWarsCelebrationViewModel::OnHide() {
  ViewModel::OnHide();
  The<AllianceWarsFacade>()->OnPhaseChangedEvent.Remove(
      Engine::Bind<&AllianceWarsCelebrationViewModel::HandlePhase>(this));
  _claimEnd.Clear();
}

// ---- The rewards

void AllianceWarsCelebrationViewModel::ShowClaim() {
  ShowClaimButton = !Controller::IsFlagActive(EndWarRewardsClaimed);
  AlternateTextTitle = "alliance_wars_celebration_already_claimed_title";
  AlternateTextMsg = "alliance_wars_celebration_already_claimed_msg";
}

void AllianceWarsCelebrationViewModel::HandleTimeUp() {
  if (!ShowClaimButton) return;  // the player has claimed the rewards already
  ShowClaimButton = false;
  AlternateTextTitle = "alliance_wars_celebration_time_up_title";
  AlternateTextMsg = "alliance_wars_celebration_time_up_title_msg";
}

void AllianceWarsCelebrationViewModel::OnClaimButtonPressed() {
  const auto lock = UIManagerUtils::Lock(true);
  The<AllianceWarsFacade>()->ClaimWarResultRewards(
      Engine::Bind(this, [this, lock](const auto& rewards) { HandleClaimed(rewards); }),
      Engine::Bind(this, [this, lock](const auto* error) { HandleFailure(error); }));
}

static void ShowRewards(const AllianceWarsFacade::Drops& rewards) {
  Morvent::UIManager::Instance().ChangeState(
      AllianceWarsStates::ALLIANCE_WARS_CELEBRATION_REWARDS,
      The<RewardPopupFacade>()->MakeGroup("", rewards, {.HasSpecialReveal = true}));
}

// If the response was lost, shows the items that the player has received since. They may come from elsewhere, so the
// button stays: if the rewards were granted, the server refuses the next claim.
void AllianceWarsCelebrationViewModel::HandleFailure(const Client::ErrorResponse* error) {
  using enum Client::TECustomErrorType;
  if (!error) return;
  const auto brought = The<LostResponses>()->GainsSince(*error);
  if (!brought.empty()) return ShowRewards(brought);
  if (!error->Refuses(ERROR_ALLIANCE_WAR_CLAIM_TIMEOUT)) return;
  const auto war = The<AllianceWarsFacade>()->GetCurrentEventData();
  if (!war || war->GetCurrentPhaseDuration() <= 0) return HandleTimeUp();
  Controller::SetFlagActive(EndWarRewardsClaimed);
  ShowClaim();
}

void AllianceWarsCelebrationViewModel::HandleClaimed(const AllianceWarsFacade::Drops& rewards) {
  Controller::SetFlagActive(EndWarRewardsClaimed);
  ShowClaim();
  ShowRewards(rewards);
}

// ---- The end of the celebration

void AllianceWarsCelebrationViewModel::HandlePhase(const AllianceWarsFacade::Event&, EAllianceWarsPhase phase) {
  if (!IsShown()) return;  // the next war has begun already, and the map has changed to it
  if (phase != EAllianceWarsPhase::Celebration) StartRoutine(GoHome());
}
Engine::Routine AllianceWarsCelebrationViewModel::GoHome() {
  co_await Engine::EndOfFrame();  // other listeners must be notified of the new phase first
  The<QuibStateManager>()->RequestStateChange(GameState::Home);
}

static void OpenOverview(EAllianceOverviewTabs tab) {
  Morvent::UIManager::Instance().ChangeState(AllianceWarsStates::ALLIANCE_WARS_OVERVIEW, tab);
}
void AllianceWarsCelebrationViewModel::OnAllianceRankInfoButtonClick() { OpenOverview(EAllianceOverviewTabs::Rewards); }
void AllianceWarsCelebrationViewModel::OnTopPlayersInfoButtonClick() {
  OpenOverview(EAllianceOverviewTabs::MemberContribution);
}

}  // namespace Quib
