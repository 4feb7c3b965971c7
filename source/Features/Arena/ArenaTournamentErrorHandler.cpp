#include "source/Common/Errors/BaseServiceErrorHandler.h"

namespace Quib {

struct ArenaTournamentErrorHandler : ErrorHandlerOf<BaseServiceError, EServiceErrorGroup::ArenaTournaments> {
  void Handle(const BaseServiceError& error) override {
    const auto* refusal = dynamic_cast<const ServerError*>(&error);
    if (!refusal) return;  // the player sees nothing of it
    SendErrorMessage(error.Service, error.ErrorCode, ConfigFor(refusal->ServerErrorType, DefaultErrorType::CRITICAL),
                     EErrorBehaviour::AmendableError);
  }
};
static const ServiceErrorNotifier::Entry<ArenaTournamentErrorHandler> _entry(19);

}  // namespace Quib
