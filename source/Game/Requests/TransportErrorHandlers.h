#pragma once

#include <map>
#include <memory>

#include "client/ResponseHandlers.h"

namespace Quib {

namespace Client {
class QuibServiceFacade;
}

// Kinds of failures that are taken care of for all callers, before any feature hears of them. Each adds itself from its
// own file:
//   static const TransportErrorHandlers::Entry<TokenTimeoutHandler> _entry(4);  // its place in the order
class TransportErrorHandlers {
 public:
  template <std::derived_from<Client::IErrorHandler> T>
  struct Entry {
    explicit Entry(int32_t order) {
      Makers().emplace(order, []() -> std::unique_ptr<Client::IErrorHandler> { return std::make_unique<T>(); });
    }
  };

  static void Register(Client::QuibServiceFacade& facade);  // once for each facade, however often it is called

 private:
  using Maker = std::unique_ptr<Client::IErrorHandler> (*)();
  static std::multimap<int32_t, Maker>& Makers();
};

}  // namespace Quib
