#include "source/Features/Arena/Battle/EndArenaMatchViewModel.h"

#include "source/Features/Arena/ArenaBattleModeFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(EndArenaMatchViewModel, EndScoreMatchViewModel, Star1, Star2, Star3, OnClick);

void EndArenaMatchViewModel::Initialize() {
  EndScoreMatchViewModel::Initialize();
  _arenaBattles = The<ArenaBattleModeFacade>();
}

void EndArenaMatchViewModel::OnShow() {
  EndScoreMatchViewModel::OnShow();
  _endMatchSystem->CallAfterResponse(Engine::Bind<&EndArenaMatchViewModel::OnEndMatchResponse>(this));
  Star1 = _endMatchSystem->Stars > 0;
  Star2 = _endMatchSystem->Stars > 1;
  Star3 = _endMatchSystem->Stars > 2;
  const auto& tournament = _arenaBattles->GetCurrentTournamentInfo();
  LoadScoreIcon(tournament ? tournament->ScorePointsIconUrl : "");
  OnShowScore();
}

void EndArenaMatchViewModel::OnClick() { _arenaBattles->ReturnToLobby(); }

}  // namespace Quib
