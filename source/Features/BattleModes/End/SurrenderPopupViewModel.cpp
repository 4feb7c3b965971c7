#include "source/Features/BattleModes/End/SurrenderPopupViewModel.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Features/BattleView/BattleInputMessages.h"
#include "source/Features/BattleView/Director/VadovMaestro.h"
#include "source/Features/BattleView/NewVadovFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(SurrenderPopupViewModel, BattlePopupViewModel, Description, OnSurrenderButtonClick, OnCloseButtonClick,
         _defaultSurrenderDescripton);

using Morvent::MessageRouter;

void SurrenderPopupViewModel::OnShow() {
  BattlePopupViewModel::OnShow();
  const auto& stage = The<EndMatchSystem>()->Stage();
  const std::string ofStage = stage ? stage->GetSurrenderDescription() : "";
  Description = Localized(ofStage.empty() ? _defaultSurrenderDescripton : ofStage);
}

void SurrenderPopupViewModel::OnSurrenderButtonClick() {
  MessageRouter::RaiseMessage(OnAutoBattleButtonClick{.AutoBattleOn = false});
  if (const auto director = The<NewVadovFacade>()->VadovMaestro) director->SurrenderBattle();
  MessageRouter::RaiseMessage(SurrenderBattleMessage());
  Close();
}

}  // namespace Quib
