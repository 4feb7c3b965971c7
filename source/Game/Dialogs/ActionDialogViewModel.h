#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"

namespace Quib {

// The popup of a question that ActionDialogHelper asks. Its layer closes first, so that an answer may open another one.
class ActionDialogViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> TitleText, MessageText, ConfirmText, CancelText;  // keys of texts, or finished
  PropertyBinding<bool> IsConfirmOrCancel;

  void SetData(const Engine::Any& data) override;
  void ConfirmAction();
  void CancelAction();

 private:
  void Answer(Engine::Callback<void()>& callback);

  std::string _yesButtonLocKey = "btn_yes", _noButtonLocKey = "btn_no";  // where the question has none
  ActionDialogContext _question;
  DESCRIBED(ActionDialogViewModel)
};

}  // namespace Quib
