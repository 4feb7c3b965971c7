#pragma once

#include "source/Common/Errors/ServiceErrors.h"

namespace Quib {

// The response to a call that is sent only once was lost. The server may have done what the player asked for.
struct LostResponseError : BaseServiceError {
  using BaseServiceError::BaseServiceError;
};

}  // namespace Quib
