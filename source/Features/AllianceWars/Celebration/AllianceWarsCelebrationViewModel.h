#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"

namespace Quib {

class WarAllianceRankingViewModel;
class WarPlayerRankingViewModel;

// The end of a war: the ranking, and the rewards, which can be claimed only during this phase.
class AllianceWarsCelebrationViewModel : public ViewModel {
 public:
  PropertyBinding<bool> IsLoading, ShowClaimButton;
  PropertyBinding<std::string> AlternateTextTitle, AlternateTextMsg;  // keys of texts that replace the claim button

  void OnShow() override;
  void OnHide() override;
  void OnClaimButtonPressed();
  void OnAllianceRankInfoButtonClick();
  void OnTopPlayersInfoButtonClick();

 private:
  void ShowClaim();
  void HandleTimeUp();
  void HandleClaimed(const AllianceWarsFacade::Drops& rewards);
  void HandleFailure(const Client::ErrorResponse* error);
  void HandlePhase(const AllianceWarsFacade::Event&, EAllianceWarsPhase phase);
  Engine::Routine GoHome();

  Engine::Ref<WarAllianceRankingViewModel> _allianceRanking;
  Engine::Ref<WarPlayerRankingViewModel> _playerRanking;
  ServerAlarm _claimEnd{Engine::Bind<&AllianceWarsCelebrationViewModel::HandleTimeUp>(this)};
  DESCRIBED(AllianceWarsCelebrationViewModel)
};

}  // namespace Quib
