#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Game/Dialogs/GenericMessagePopupData.h"

namespace Quib {

// The popup of a message to the player. It closes before its answer is heard, so that one may lead to the next message.
class GenericMessagePopupViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> Title, Message, OkButtonText, CancelButtonText;  // keys of texts, or finished
  PropertyBinding<bool> HasCloseButton, HasCancelButton;

  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void ResetData(const Engine::Any& data) override { SetData(data); }  // one message takes the place of another
  void OnOkButtonClick() { Answer(&GenericMessagePopupData::OnOkButtonClick); }
  void OnCloseButtonClick() { Answer(&GenericMessagePopupData::OnCloseButtonClick); }
  void OnBackKeyPressed() { HasCloseButton || HasCancelButton ? OnCloseButtonClick() : OnOkButtonClick(); }

 private:
  void Answer(Engine::Callback<void()> GenericMessagePopupData::* callback);

  GenericMessagePopupData _popupData;
  DESCRIBED(GenericMessagePopupViewModel)
};

}  // namespace Quib
