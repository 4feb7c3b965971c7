#include "source/Features/Alliance/Search/AllianceRequestErrorPopupViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"

namespace Quib {

DESCRIBE(AllianceRequestErrorPopupViewModel, InitializableViewModel, TitleText, MessageText, ConfirmText,
         ConfirmAction);

void AllianceRequestErrorPopupViewModel::SetData(const Engine::Any& data) {
  ViewModelOf::SetData(data);
  if (!_data) return;
  TitleText = _data->DialogueTitleLocKey;
  MessageText = _data->DialogueMessageLocKey;
  ConfirmText = "bt_ok";
}

void AllianceRequestErrorPopupViewModel::ConfirmAction() {
  static constexpr int32_t layer = 2;
  Morvent::UIManager::Instance().DisableLayer(layer);
}

}  // namespace Quib
