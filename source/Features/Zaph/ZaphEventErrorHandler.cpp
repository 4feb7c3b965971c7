#include "protocol/error_codes.h"
#include "source/Common/Errors/BaseServiceErrorHandler.h"

namespace Quib {

struct ZaphEventErrorHandler : ErrorHandlerOf<BaseServiceError, EServiceErrorGroup::ZaphEvent> {
  void Handle(const BaseServiceError& error) override {
    static constexpr ErrorRow rows[] = {
        {Client::TECustomErrorType::ERROR_ZAPH_BATTLE_EVENT_MISSING_PARAMETERS, EErrorBehaviour::ZAPHCritical},
        {Client::TECustomErrorType::ERROR_ZAPH_BATTLE_EVENT_MISSING_FEATURE, EErrorBehaviour::ZAPHCritical},
    };
    const auto* refusal = dynamic_cast<const ServerError*>(&error);
    if (!refusal) return;  // only refusals of the server are shown, not a lost connection
    ErrorRow row = FindRow(rows, refusal->ServerErrorType, {.Behaviour = EErrorBehaviour::CriticalError});
    SendErrorMessage(NotificationOf(error, row.Behaviour, "ZAPH Event Error"));
  }
};
static const ServiceErrorNotifier::Entry<ZaphEventErrorHandler> _entry(17);

}  // namespace Quib
