#include "source/Game/Dialogs/ActionDialogViewModel.h"

#include "framework/UI/UIManager.h"

namespace Quib {

DESCRIBE(ActionDialogViewModel, ViewModel, TitleText, MessageText, ConfirmText, CancelText, IsConfirmOrCancel,
         ConfirmAction, CancelAction, _yesButtonLocKey, _noButtonLocKey);

static std::string Or(const std::string& key, const std::string& usual) { return key.empty() ? usual : key; }

void ActionDialogViewModel::SetData(const Engine::Any& data) {
  _question = data.Get<ActionDialogContext>();
  TitleText = _question.DialogueTitleLocKey;
  MessageText = _question.DialogueMessageLocKey;
  ConfirmText = Or(_question.DialogueConfirmLocKey, _yesButtonLocKey);
  IsConfirmOrCancel = _question.DialogueType == EActionDialogueType::ConfirmOrCancel;
  CancelText = IsConfirmOrCancel ? Or(_question.DialogueCancelLocKey, _noButtonLocKey) : "";
}

void ActionDialogViewModel::Answer(Engine::Callback<void()>& callback) {
  Morvent::UIManager::Instance().DisableLayer(_question.UILayer);
  std::exchange(callback, {})();
}
void ActionDialogViewModel::ConfirmAction() { Answer(_question.ConfirmActionCallback); }
void ActionDialogViewModel::CancelAction() { Answer(_question.CancelCallback); }

}  // namespace Quib
