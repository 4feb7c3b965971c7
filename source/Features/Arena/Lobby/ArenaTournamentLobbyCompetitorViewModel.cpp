#include "source/Features/Arena/Lobby/ArenaTournamentLobbyCompetitorViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Arena/ArenaTournamentLeaderboard.h"
#include "source/Features/Profile/ProfileStates.h"
#include "source/Game/Screens/InfoButtonFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ArenaTournamentLobbyCompetitorViewModel, InitializableViewModel, Name, Title, TotalScore, BattlesDetail, Level,
         Rank, RankType, IsCurrentPlayer, HasTitle, HasScore, HasAlliance, AllianceFlag, PreferredWidth,
         PreferredHeight, OnPlayerNameClick, OnAllianceNameClick, _playerPreferredWidth, _playerPreferredHeight,
         _opponentPreferredWidth, _opponentPreferredHeight);

void ArenaTournamentLobbyCompetitorViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return;
  const TournamentCompetitorInfo& competitor = *_data->Competitor;
  Name = competitor.Name;
  HasTitle = competitor.HasTitle();
  Title = competitor.Title;
  Level = competitor.Level;
  Rank = _data->Rank;
  RankType = GetCompetitorRank(_data->Rank);
  HasScore = competitor.HasScore;
  TotalScore = competitor.HasScore ? StringUtils::ToUnitPresentationCommaOnly(competitor.Score) : "";
  BattlesDetail = std::to_string(_data->BattlesDone) + "/" + std::to_string(_data->TotalBattles);
  IsCurrentPlayer = _data->IsCurrentPlayer;
  PreferredWidth = _data->IsCurrentPlayer ? _playerPreferredWidth : _opponentPreferredWidth;
  PreferredHeight = _data->IsCurrentPlayer ? _playerPreferredHeight : _opponentPreferredHeight;
  HasAlliance = competitor.HasAlliance();
  AllianceFlag = competitor.AllianceAssetIds;
}

ArenaTournamentLobbyCompetitorViewModel::ECompetitorRank ArenaTournamentLobbyCompetitorViewModel::GetCompetitorRank(
    int32_t rank) {
  return rank >= 1 && rank <= 3 ? ECompetitorRank(rank - 1) : ECompetitorRank::Other;
}

// Another player's profile also shows that player's part in the tournament.
void ArenaTournamentLobbyCompetitorViewModel::OnPlayerNameClick() {
  const std::string& id = _data->Competitor->Id;
  Morvent::UIManager::Instance().ChangeState(
      ProfileStates::PLAYER_PROFILE,
      _data->Competitor->IsCurrentPlayer() ? Engine::Any(id) : Engine::Any(std::pair(id, _data->TournamentId)));
}
void ArenaTournamentLobbyCompetitorViewModel::OnAllianceNameClick() {
  The<InfoButtonFacade>()->ShowAllianceInfoPopup(_data->Competitor->AllianceId);
}

}  // namespace Quib
