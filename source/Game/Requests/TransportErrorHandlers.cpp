#include "source/Game/Requests/TransportErrorHandlers.h"

#include "client/QuibServiceFacade.h"

namespace Quib {

std::multimap<EFailure, TransportErrorHandlers::Maker>& TransportErrorHandlers::Makers() {
  static std::multimap<EFailure, Maker> makers;
  return makers;
}

void TransportErrorHandlers::Register(Client::QuibServiceFacade& facade) {
  static Engine::Ref<Client::QuibServiceFacade> served;
  if (served == Engine::Ref(facade)) return;
  served = facade;
  for (const auto& [kind, make] : Makers()) facade.RegisterErrorHandler(make());
}

}  // namespace Quib
