#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Game/Dialogs/GenericMessagePopupData.h"

namespace Quib {

// The popup for a message to the player. It closes before it reports the answer, so that the callback can show the next
// message.
class GenericMessagePopupViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> Title, Message, OkButtonText, CancelButtonText;  // keys of texts, or final texts
  PropertyBinding<bool> HasCloseButton, HasCancelButton;

  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void ResetData(const Engine::Any& data) override { SetData(data); }  // a new message replaces the current one
  void OnOkButtonClick() { CloseWith(&GenericMessagePopupData::OnOkButtonClick); }
  void OnCloseButtonClick() { CloseWith(&GenericMessagePopupData::OnCloseButtonClick); }
  void OnBackKeyPressed() { HasCloseButton || HasCancelButton ? OnCloseButtonClick() : OnOkButtonClick(); }

 private:
  void CloseWith(Engine::Callback<void()> GenericMessagePopupData::* callback);

  GenericMessagePopupData _popupData;
  DESCRIBED(GenericMessagePopupViewModel)
};

}  // namespace Quib
