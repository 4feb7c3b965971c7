#include "source/Features/Raids/Log/BattleLogViewModel.h"

#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Raids/BattleLogFacade.h"
#include "source/Game/Inventory/Items/PlayerItemCompetitivePlayDefenseLog.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib::BattleLog {

DESCRIBE(BattleLogViewModel, ViewModel, DefenseLogList, NoRewardMessage);

void BattleLogViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&BattleLogViewModel::OnDefenderRewardClaimed>(this);
}

void BattleLogViewModel::OnShow() {
  ViewModel::OnShow();
  ListBattleLogs();
  The<BattleLogFacade>()->OnDefenseLogsRead().Add(Engine::Bind<&BattleLogViewModel::ListBattleLogs>(this));
}
void BattleLogViewModel::OnHide() {
  The<BattleLogFacade>()->OnDefenseLogsRead().Remove(Engine::Bind<&BattleLogViewModel::ListBattleLogs>(this));
  ViewModel::OnHide();
}

void BattleLogViewModel::ListBattleLogs() {
  const auto& attacks = The<BattleLogFacade>()->GetCachedDefenseLogs();
  DefenseLogList = attacks;
  NoRewardMessage = attacks.empty();
}

}  // namespace Quib::BattleLog
