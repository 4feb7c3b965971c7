#pragma once

#include <map>
#include <memory>

#include "source/Game/Requests/WaitAndRetryErrorHandler.h"

namespace Quib {

// Registers the handlers of failed requests. Each adds itself in its own file:
//   static const TransportErrorHandlers::Entry<TokenTimeoutHandler> _entry(EFailure::Login);
class TransportErrorHandlers {
 public:
  template <std::derived_from<WaitAndRetryErrorHandler> T>
  struct Entry {
    explicit Entry(EFailure kind) {
      Makers()[kind] = []() -> std::unique_ptr<WaitAndRetryErrorHandler> { return std::make_unique<T>(); };
    }
  };

  static void Register(Client::QuibServiceFacade& facade);  // does so once for each facade, however often it is called

 private:
  using Maker = std::unique_ptr<WaitAndRetryErrorHandler> (*)();
  static std::map<EFailure, Maker>& Makers();
};

}  // namespace Quib
