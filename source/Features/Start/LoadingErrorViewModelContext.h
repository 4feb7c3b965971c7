#pragma once

#include "source/Common/Errors/ErrorNotificationMessage.h"

namespace Quib {

// What the screen of a failed loading says, and where its button leads.
struct LoadingErrorViewModelContext {
  std::string ErrorTitleLocKey, ErrorMessageLocKey;  // empty: the usual ones
  ECloseOperation CloseOperation = ECloseOperation::Nothing;
};

}  // namespace Quib
