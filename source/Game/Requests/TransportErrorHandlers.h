#pragma once

#include <map>
#include <memory>

#include "client/ResponseHandlers.h"

namespace Quib {

namespace Client {
class QuibServiceFacade;
}

// What is taken care of for all callers, before any feature hears of it. The handlers are asked in this order, and the
// first that can takes the failure.
enum class EFailure : int32_t {
  ListModels = 1,
  Configured = 2,  // any other refusal that the error mapping says to repeat, also one of those below
  DataModel = 3,
  Login = 4,
  Network = 5,
  Timeout = 6,
  ConfigVersion = 7,
  FilterRestriction = 8,
  Maintenance = 9,
};

// Each handler adds itself from its own file:
//   static const TransportErrorHandlers::Entry<TokenTimeoutHandler> _entry(EFailure::Login);
class TransportErrorHandlers {
 public:
  template <std::derived_from<Client::IErrorHandler> T>
  struct Entry {
    explicit Entry(EFailure kind) {
      Makers().emplace(kind, []() -> std::unique_ptr<Client::IErrorHandler> { return std::make_unique<T>(); });
    }
  };

  static void Register(Client::QuibServiceFacade& facade);  // once for each facade, however often it is called

 private:
  using Maker = std::unique_ptr<Client::IErrorHandler> (*)();
  static std::multimap<EFailure, Maker>& Makers();
};

}  // namespace Quib
