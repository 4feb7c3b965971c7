#include "source/Game/Requests/TransportErrorHandlers.h"

#include "client/QuibServiceFacade.h"

namespace Quib {

TransportErrorHandlers::InOrder& TransportErrorHandlers::Makers() {
  static InOrder makers;
  return makers;
}

void TransportErrorHandlers::Register(Client::QuibServiceFacade& facade) {
  static Engine::Ref<Client::QuibServiceFacade> served;
  if (served == Engine::Ref(facade)) return;
  served = facade;
  std::apply([&](const auto&... handler) { (facade.RegisterErrorHandler(handler.Make()), ...); }, Makers());
}

}  // namespace Quib
