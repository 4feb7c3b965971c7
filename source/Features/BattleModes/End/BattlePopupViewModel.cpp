#include "source/Features/BattleModes/End/BattlePopupViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Battle/BattleInstance.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/BattleView/Director/VadovMaestro.h"
#include "source/Features/BattleView/NewVadovFacade.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(BattlePopupViewModel, ViewModel);

using Morvent::UIManager;

void BattlePopupViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&BattlePopupViewModel::HandleEndMatch>(this);
}

void BattlePopupViewModel::Open(const std::string& state) {
  const auto director = The<NewVadovFacade>()->VadovMaestro;
  if (!director || director->BattleInstance->BattleState() == Battle::EBattleState::Ended) return;
  UIManager::Instance().ChangeState(state);
}

void BattlePopupViewModel::Close() { ClosePopup(*this); }

}  // namespace Quib
