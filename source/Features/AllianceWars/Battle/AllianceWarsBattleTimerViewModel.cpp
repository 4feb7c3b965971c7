#include "source/Features/AllianceWars/Battle/AllianceWarsBattleTimerViewModel.h"

#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/BattleModes/EndMatchFacade.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AllianceWarsBattleTimerViewModel, InitializableViewModel, BattleTimer, BattleTimerAnimation,
         IsAllianceWarsBattle);

void AllianceWarsBattleTimerViewModel::Initialize() {
  _isTutorialBattle = !TutorialStatus::IsOnRailsCompleted();
  ListenWhileShown<&AllianceWarsBattleTimerViewModel::OnBattleFinished>(this);
}

void AllianceWarsBattleTimerViewModel::OnShow() {
  InitializableViewModel::OnShow();
  const auto wars = The<AllianceWarsFacade>();
  IsAllianceWarsBattle = !_isTutorialBattle && wars && wars->IsAllianceWarsBattle();
  if (IsAllianceWarsBattle) _clock.Start(wars->GetBattleTimeoutInSeconds());
}

void AllianceWarsBattleTimerViewModel::OnHide() {
  _clock.Stop();
  InitializableViewModel::OnHide();
}

void AllianceWarsBattleTimerViewModel::ConfirmBattleTimeEnded() {
  The<AllianceWarsFacade>()->OpenScene([] { The<EndMatchFacade>()->LeaveBattleAndChangeGameStateToHome({}); });
}

}  // namespace Quib
