#include "source/Game/Dialogs/GenericMessagePopupViewModel.h"

#include "source/Game/Dialogs/ClosePopup.h"

namespace Quib {

DESCRIBE(GenericMessagePopupViewModel, ViewModel, Title, Message, OkButtonText, CancelButtonText, HasCloseButton,
         HasCancelButton, OnOkButtonClick, OnCloseButtonClick, OnBackKeyPressed);

void GenericMessagePopupViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  const auto* popupData = data.As<GenericMessagePopupData>();
  _popupData = popupData ? *popupData : GenericMessagePopupData();
  Title = _popupData.Title;
  Message = _popupData.Message;
  OkButtonText = _popupData.OkButtonText.empty() ? "bt_ok" : _popupData.OkButtonText;
  CancelButtonText = _popupData.CancelButtonText.empty() ? "bt_cancel" : _popupData.CancelButtonText;
  HasCloseButton = _popupData.HasCloseButton;
  HasCancelButton = _popupData.HasCancelButton;
}

void GenericMessagePopupViewModel::OnShow() {
  ViewModel::OnShow();
  if (_popupData.Title.empty() && _popupData.Message.empty()) ClosePopup(*this);  // opened by a link, without a message
}

void GenericMessagePopupViewModel::CloseWith(Engine::Callback<void()> GenericMessagePopupData::* callback) {
  const GenericMessagePopupData closed = std::exchange(_popupData, {});
  ClosePopup(*this);
  (closed.*callback)();
}

}  // namespace Quib
