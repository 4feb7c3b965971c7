#pragma once

#include "source/Common/Util/LatestResponse.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"
#include "source/Features/Alliance/JoinOffer.h"

namespace Quib {

ENUM(EAllianceInfoRequestState, Loading = 0, Shown = 1, Nothing = 2);

// The public profile of an alliance, and the button to join it. Opened with the alliance's id.
class AllianceProfilePopupViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> AllianceName, AllianceMessage, AllianceId, MemberCount, AllianceTrophies, AllianceRank,
      LeaderLevel, LeaderName, LeaderTitle, MinimumPlayerLevel, MinimumTrophyCount, InvitePolicy, JoinButtonLabel;
  PropertyBinding<AllianceFlagSourceAndPaletteAssetIds> AllianceIcon;
  PropertyBinding<EAllianceInfoRequestState> AllianceInfoRequestState;
  PropertyBinding<bool> JoinButtonInteractable, IsTooEarlyToJoin;
  PropertyBinding<EJoinButtonState> JoinButtonState;

  void SetData(const Engine::Any& data) override;
  void ResetData(const Engine::Any& data) override { SetData(data); }
  void OnShow() override;
  void OnTransition() override { Load(); }  // the context may be another alliance
  void OnHide() override;
  void JoinButtonClicked();
  void LeaderProfileClicked();

 private:
  void Load();
  void Clear();
  void SetAllianceProfile(const SearchAllianceResult& alliance);
  void SetupJoinButton();
  void HandleStayed();

  std::string _requestedId, _leaderId;
  LatestResponse _found;
  JoinOffer _offer;
  DESCRIBED(AllianceProfilePopupViewModel)
};

}  // namespace Quib
