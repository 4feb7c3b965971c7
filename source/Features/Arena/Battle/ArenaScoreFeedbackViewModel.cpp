#include "source/Features/Arena/Battle/ArenaScoreFeedbackViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Arena/ArenaBattleModeFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ArenaScoreFeedbackViewModel, ScoreFeedbackViewModel, BattleTimer, BattleTimerAnimation);

void ArenaScoreFeedbackViewModel::Initialize() {
  ScoreFeedbackViewModel::Initialize();
  ListenWhileShown<&ArenaScoreFeedbackViewModel::OnBattleFinished>(this);
}

void ArenaScoreFeedbackViewModel::OnShow() {
  ScoreFeedbackViewModel::OnShow();
  if (ShowFeedback) _clock.Start(GetArenaBattleTimer());
}

void ArenaScoreFeedbackViewModel::OnHide() {
  _clock.Stop();
  ScoreFeedbackViewModel::OnHide();
}

bool ArenaScoreFeedbackViewModel::IsScored() const {
  const auto battles = The<ArenaBattleModeFacade>();
  return battles && battles->IsArenaBattleInProgress();
}

std::string ArenaScoreFeedbackViewModel::PointsIcon() const {
  const auto& tournament = The<ArenaBattleModeFacade>()->GetCurrentTournamentInfo();
  return tournament ? tournament->ScorePointsIconUrl : "";
}

float ArenaScoreFeedbackViewModel::GetArenaBattleTimer() const {
  const auto& tournament = The<ArenaBattleModeFacade>()->GetCurrentTournamentInfo();
  return tournament ? float(tournament->BattleDuration) / 1000 : 0;
}

void ArenaScoreFeedbackViewModel::OnBattleTimeEnded() {
  // Closes the menu or the surrender popup.
  Morvent::UIManager::Instance().DisableLayer(UILayerConstants::LAYER_ONE);
  The<ArenaBattleModeFacade>()->StoreScoreLocally();
  The<ArenaBattleModeFacade>()->TimeoutRequest();
}

void ArenaScoreFeedbackViewModel::ConfirmBattleTimeEnded() { The<ArenaBattleModeFacade>()->LeaveBattleToArena(); }

}  // namespace Quib
