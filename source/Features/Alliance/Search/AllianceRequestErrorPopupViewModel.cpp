/*
 * Copies the title and message of the dialog's context into the bindings, adds a fixed button
 * text, and closes the popup when the button is pressed.
 */
#include "source/Features/Alliance/Search/AllianceRequestErrorPopupViewModel.h"

#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Dialogs/ClosePopup.h"

namespace Quib {

DESCRIBE(AllianceRequestErrorPopupViewModel, InitializableViewModel, TitleText, MessageText, ConfirmText,
         ConfirmAction);

void AllianceRequestErrorPopupViewModel::SetData(const Engine::Any& data) {
  ViewModelOf::SetData(data);
  // Without a context the texts stay as they were.
  if (!_data) return;
  TitleText = _data->DialogueTitleLocKey;
  MessageText = _data->DialogueMessageLocKey;
  ConfirmText = "bt_ok";
}

void AllianceRequestErrorPopupViewModel::ConfirmAction() { ClosePopup(*this); }

}  // namespace Quib
