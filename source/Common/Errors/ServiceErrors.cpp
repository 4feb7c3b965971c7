/*
 * Raises a critical error as a message through the router, so a caller needs only a code; an empty
 * title or message key is replaced by the key of the general text.
 */
#include "source/Common/Errors/ServiceErrors.h"

#include "framework/Messaging/MessageRouter.h"

namespace Quib {

void BaseServiceError::ShowCriticalError(int32_t code, const std::string& customTitleKey,
                                         const std::string& customMessageKey) {
  ErrorNotificationMessage message;
  message.Behaviour = EErrorBehaviour::CriticalError;
  message.Code = code;
  message.Title = customTitleKey.empty() ? "critical_error_title" : customTitleKey;
  message.Message = customMessageKey.empty() ? "critical_error_message" : customMessageKey;
  Morvent::MessageRouter::RaiseMessage(message);
}

}  // namespace Quib
