#include "source/Features/Teams/Selection/ConfirmationPopupViewModel.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Teams/TeamMessages.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

DESCRIBE(ConfirmationPopupViewModel, ViewModel, Title, Message, BtnConfirmText, BtnCancelText, ConfirmAction,
         ClosePopup);

void ConfirmationPopupViewModel::OnShow() {
  const bool isDefence = UIManagerUtils::IsAtUIState(UIStateConstants::SET_DEFENDERS);
  const std::string kind = isDefence ? "confirm_defenders_" : "confirm_attackers_";
  Title = Localized(kind + "title");
  Message = Localized(kind + "message");
  BtnConfirmText = Localized(kind + "bt_ok");
  BtnCancelText = Localized("ui_text_battle_select_cancel");
  ViewModel::OnShow();
}

void ConfirmationPopupViewModel::ClosePopup() { Quib::ClosePopup(*this); }
void ConfirmationPopupViewModel::ConfirmAction() {
  ClosePopup();
  Morvent::MessageRouter::RaiseMessage(AssignConfirmationMessage());
}

}  // namespace Quib
