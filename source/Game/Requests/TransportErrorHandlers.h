#pragma once

#include <memory>
#include <tuple>

#include "client/ResponseHandlers.h"

namespace Quib {

namespace Client {
class QuibServiceFacade;
}

// Kinds of failures that are taken care of for all callers, before any feature hears of them. Each stands in the list
// below and adds itself from its own file:
//   static const TransportErrorHandlers::Entry<TokenTimeoutHandler> _entry;
class TransportErrorHandlers {
 public:
  template <class T>
  struct Entry {
    Entry() {
      std::get<Maker<T>>(Makers()).Make = []() -> std::unique_ptr<Client::IErrorHandler> {
        return std::make_unique<T>();
      };
    }
  };

  static void Register(Client::QuibServiceFacade& facade);  // once for each facade, however often it is called

 private:
  template <class T>
  struct Maker {
    std::unique_ptr<Client::IErrorHandler> (*Make)() = nullptr;
  };
  // They are asked in this order, and the first that can takes the failure.
  using InOrder =
      std::tuple<Maker<class ListModelsMismatchRetryErrorHandler>, Maker<class CustomWaitAndRetryHandler>,
                 Maker<class DataModelErrorHandler>, Maker<class TokenTimeoutHandler>, Maker<class NetworkErrorHandler>,
                 Maker<class RequestTimeoutErrorHandler>, Maker<class MismatchConfigVersionErrorHandler>,
                 Maker<class FilterRestrictionErrorHandler>, Maker<class MaintenanceRetryErrorHandler>>;
  static InOrder& Makers();
};

}  // namespace Quib
