#pragma once

#include "source/Common/Errors/ErrorNotificationMessage.h"

namespace Quib {

// What the screen says when loading has failed, and where its button leads.
struct LoadingErrorViewModelContext {
  std::string ErrorTitleLocKey, ErrorMessageLocKey;  // empty: the usual texts
  ECloseOperation CloseOperation = ECloseOperation::Nothing;
};

}  // namespace Quib
