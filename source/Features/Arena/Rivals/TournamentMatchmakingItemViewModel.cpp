#include "source/Features/Arena/Rivals/TournamentMatchmakingItemViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Arena/ArenaBattleModeFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Profile/ProfileStates.h"
#include "source/Game/Screens/InfoButtonFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(TournamentMatchmakingItemViewModel, InitializableViewModel, PlayerName, PlayerTitle, BattleScore, PlayerLevel,
         TotalCharactersPower, HasAlliance, HasTitle, IsBattleFinished, InvalidData, AllianceFlag,
         OnAttackButtonClicked, OnPlayerNameClick, OnAllianceNameClick, _characterTazos);

void TournamentMatchmakingItemViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return;
  const TournamentCompetitorInfo& rival = *_data->Competitor;
  PlayerName = rival.Name;
  PlayerTitle = rival.Title;
  PlayerLevel = rival.Level;
  HasTitle = rival.HasTitle();
  HasAlliance = rival.HasAlliance();
  AllianceFlag = rival.AllianceAssetIds;
  InvalidData = _data->Characters.size() < rival.Defenders.size();
  _characterTazos.DeactivateAll();  // a team that is larger than the card shows no characters
  _characterTazos.SetData(_data->Characters, /*onShow=*/true);
  TotalCharactersPower = _data->TotalCharactersPower;
  IsBattleFinished = _data->IsBattleFinished;
  BattleScore = StringUtils::ToUnitPresentationCommaOnly(_data->BattleScore);
}

void TournamentMatchmakingItemViewModel::OnHide() {
  PlayerName = PlayerTitle = "";
  _data = nullptr;
  ViewModelOf::OnHide();
}

void TournamentMatchmakingItemViewModel::OnAttackButtonClicked() {
  if (_data && !_data->IsBattleFinished && !InvalidData) The<ArenaBattleModeFacade>()->StartMatchSetup(*_data);
}

void TournamentMatchmakingItemViewModel::OnPlayerNameClick() {
  if (!_data) return;
  Morvent::UIManager::Instance().ChangeState(ProfileStates::PLAYER_PROFILE,
                                             std::pair(_data->Competitor->Id, _data->TournamentInfo->Id));
}

void TournamentMatchmakingItemViewModel::OnAllianceNameClick() {
  if (_data) The<InfoButtonFacade>()->ShowAllianceInfoPopup(_data->Competitor->AllianceId);
}

}  // namespace Quib
