#include "source/Game/Requests/TransportErrorHandlers.h"

namespace Quib {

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
