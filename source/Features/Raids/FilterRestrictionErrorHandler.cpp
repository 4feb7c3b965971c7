#include "protocol/error_codes.h"
#include "source/Features/Raids/MatchMakingFacade.h"
#include "source/Game/Requests/TransportErrorHandlers.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// The server could not work out which opponents the player may fight.
class FilterRestrictionErrorHandler : public WaitAndRetryErrorHandler {
  void Reset() override {
    WaitAndRetryErrorHandler::Reset();
    if (auto search = The<MatchMakingFacade>()) search->ResetSearchState();
  }
  void SendErrorMessage(const Client::ErrorResponse&) override {
    BaseServiceErrorHandler::SendErrorMessage(
        {.Severity = EErrorSeverity::Error,
         .Behaviour = EErrorBehaviour::AmendableError,
         .Service = EServiceErrorGroup::MatchMaking,
         .Code = int32_t(Client::TECustomErrorType::ERROR_FILTER_ITEMS_PERSISTENCE),
         .OnCloseCallback = Engine::Bind<&FilterRestrictionErrorHandler::Reset>(this)});
  }
};
static const TransportErrorHandlers::Entry<FilterRestrictionErrorHandler> _entry(EFailure::FilterRestriction);

}  // namespace Quib
