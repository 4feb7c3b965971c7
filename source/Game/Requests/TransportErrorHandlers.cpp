#include "source/Game/Requests/TransportErrorHandlers.h"

#include "protocol/envelope.h"
#include "protocol/error_codes.h"
#include "source/Game/Requests/RetryingErrorHandler.h"

namespace Quib {

EFailure KindOf(const Client::ErrorResponse& error) {
  if (error.Code == 401) return EFailure::Login;
  if (error.Code == Client::ErrorResponse::Unanswered) return EFailure::Timeout;
  if (!error.IsRefusal()) return error.IsSilent() ? EFailure::Network : EFailure::None;

  using enum Client::TECustomErrorType;
  const Client::TECustomErrorType reason = error.customError->Type;
  const auto config = BaseServiceErrorHandler::ConfigFor(reason, DefaultErrorType::NONE);
  const auto then = config ? config->CloseOperation : ECloseOperation::Nothing;
  const bool isInBackground = then == ECloseOperation::RetryInBackground;
  if (isInBackground && reason == ERROR_MODEL_LIST_MODELS_VERSION_MISMATCH) return EFailure::ListModels;
  if (isInBackground || then == ECloseOperation::Retry) return EFailure::Configured;
  static const std::map<Client::TECustomErrorType, EFailure> others{
      {ERROR_DATA_MODEL_VERSION_MISMATCH, EFailure::DataModel},
      {ERROR_INVALID_ACCESS_TOKEN, EFailure::Login},
      {ERROR_EXPIRED_ACCESS_TOKEN, EFailure::Login},
      {ERROR_AUTHENTICATION_UNAUTHORIZED, EFailure::Login},
      {ERROR_MISMATCH_CONFIG_VERSION, EFailure::ConfigVersion},
      {ERROR_FILTER_ITEMS_PERSISTENCE, EFailure::FilterRestriction},
      {ERROR_CLIENT_MAINTENANCE_MODE, EFailure::Maintenance},
  };
  const auto known = others.find(reason);
  return known == others.end() ? EFailure::None : known->second;
}

std::map<EFailure, TransportErrorHandlers::Maker>& TransportErrorHandlers::Makers() {
  static std::map<EFailure, Maker> makers;
  return makers;
}

void TransportErrorHandlers::Register(Client::QuibServiceFacade& facade) {
  static Engine::Ref<Client::QuibServiceFacade> served;
  if (served == Engine::Ref(facade)) return;
  served = facade;
  for (const auto& [kind, make] : Makers()) {
    auto handler = make();
    handler->Kind = kind;
    facade.RegisterErrorHandler(std::move(handler));
  }
}

}  // namespace Quib
