#pragma once

#include "source/Common/Errors/ServiceErrors.h"

namespace Quib {

// The answer to a call that is sent once is lost: the server may have done what the player has asked for.
struct LostAnswerError : BaseServiceError {
  using BaseServiceError::BaseServiceError;
};

}  // namespace Quib
