#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"

namespace Quib {

struct ActionDialogContext;

// Tells a member why a request to join could not be answered.
class AllianceRequestErrorPopupViewModel : public ViewModelOf<ActionDialogContext> {
 public:
  PropertyBinding<std::string> TitleText, MessageText, ConfirmText;  // keys of texts, or finished

  void SetData(const Engine::Any& data) override;
  void ConfirmAction();
  DESCRIBED(AllianceRequestErrorPopupViewModel)
};

}  // namespace Quib
