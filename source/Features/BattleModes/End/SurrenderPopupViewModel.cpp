#include "source/Features/BattleModes/End/SurrenderPopupViewModel.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Features/BattleView/BattleInputMessages.h"
#include "source/Features/BattleView/Director/VadovMaestro.h"
#include "source/Features/BattleView/NewVadovFacade.h"
#include "source/Features/Tower/EnduranceTowerInfo.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

DESCRIBE(SurrenderPopupViewModel, BattlePopupViewModel, Description, OnSurrenderButtonClick, OnCloseButtonClick,
         _defaultSurrenderDescripton, _arenaSurrenderDescription, _enduranceTowerDescription);

using Morvent::MessageRouter;

void SurrenderPopupViewModel::OnShow() {
  BattlePopupViewModel::OnShow();
  Description = Localized(DescriptionKey());
}

const std::string& SurrenderPopupViewModel::DescriptionKey() const {
  const IStageInfo* stage = The<EndMatchSystem>()->Stage().get();
  if (dynamic_cast<const EnduranceTowerStageInfo*>(stage)) return _enduranceTowerDescription;
  const bool hasScore =
      dynamic_cast<const ArenaTournamentInfo*>(stage) || dynamic_cast<const ZaphEventStageInfo*>(stage);
  return hasScore ? _arenaSurrenderDescription : _defaultSurrenderDescripton;
}

void SurrenderPopupViewModel::OnSurrenderButtonClick() {
  MessageRouter::RaiseMessage(OnAutoBattleButtonClick{.AutoBattleOn = false});
  if (const auto director = The<NewVadovFacade>()->VadovMaestro) director->SurrenderBattle();
  MessageRouter::RaiseMessage(SurrenderBattleMessage());
  Close();
}

}  // namespace Quib
