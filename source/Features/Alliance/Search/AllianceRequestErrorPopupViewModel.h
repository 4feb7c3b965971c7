#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"

namespace Quib {

struct ActionDialogContext;

// Tells a member why accepting a request to join has failed.
class AllianceRequestErrorPopupViewModel : public ViewModelOf<ActionDialogContext> {
 public:
  PropertyBinding<std::string> TitleText, MessageText, ConfirmText;  // keys of texts, or finished texts

  void SetData(const Engine::Any& data) override;
  void ConfirmAction();
  DESCRIBED(AllianceRequestErrorPopupViewModel)
};

}  // namespace Quib
