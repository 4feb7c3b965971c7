#pragma once

#include <map>
#include <memory>

namespace Quib {

namespace Client {
class QuibServiceFacade;
struct ErrorResponse;
}  // namespace Client

class RetryingErrorHandler;

// Why a call has failed. The comments say what is done about it for every caller, before the feature is notified.
enum class EFailure {
  None,               // any other reason: nothing is done
  Configured,         // the error mapping asks for a retry: resent automatically, or when the player taps "Retry"
  ListModels,         // as Configured; the server has a newer catalogue, but not on all its machines yet
  DataModel,          // the catalogue is outdated: resent after an update
  Login,              // the login is no longer accepted: resent after a new login
  Network,            // the response can't be read: resent a few times, then the connection counts as lost
  Timeout,            // no response, or an error within the server (5xx): as Network
  ConfigVersion,      // the server's machines don't have the same configuration yet: resent until they do
  FilterRestriction,  // the server could not determine the player's possible opponents: resent a few times
  Maintenance,        // the server is under maintenance: the player is told, and only a battle's result is resent
};
EFailure KindOf(const Client::ErrorResponse& error);

// Registers the handlers. Each adds itself in its own file:
//   static const TransportErrorHandlers::Entry<TokenTimeoutHandler> _entry(EFailure::Login);
class TransportErrorHandlers {
 public:
  template <std::derived_from<RetryingErrorHandler> T>
  struct Entry {
    explicit Entry(EFailure kind) {
      Makers()[kind] = []() -> std::unique_ptr<RetryingErrorHandler> { return std::make_unique<T>(); };
    }
  };

  static void Register(Client::QuibServiceFacade& facade);  // does so once for each facade, however often it is called

 private:
  using Maker = std::unique_ptr<RetryingErrorHandler> (*)();
  static std::map<EFailure, Maker>& Makers();
};

}  // namespace Quib
