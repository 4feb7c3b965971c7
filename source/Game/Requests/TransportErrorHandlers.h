#pragma once

#include <map>
#include <memory>

namespace Quib {

namespace Client {
class QuibServiceFacade;
struct ErrorResponse;
}  // namespace Client

class RetryingErrorHandler;

// Why a call has failed, and what is done about it for all callers, before any feature hears of it.
enum class EFailure {
  None,               // any other: nothing
  Configured,         // the error mapping says to repeat it: sent again, by itself or when the player taps "Retry"
  ListModels,         // one of these: the server has a newer catalogue, but not everywhere yet
  DataModel,          // the catalogue is outdated: sent again after an update
  Login,              // the login isn't accepted any more: sent again after a new one
  Network,            // the answer can't be read: sent again a few times, then the line counts as lost
  Timeout,            // there was no answer, or an error of the server's own (5xx): the same
  ConfigVersion,      // the server's parts don't agree yet on its configuration: sent again until they do
  FilterRestriction,  // the server could not work out whom he may fight: sent again a few times
  Maintenance,        // the server is being looked after: the player is told; only a battle's end is sent again
};
EFailure KindOf(const Client::ErrorResponse& error);

// Each handler adds itself from its own file:
//   static const TransportErrorHandlers::Entry<TokenTimeoutHandler> _entry(EFailure::Login);
class TransportErrorHandlers {
 public:
  template <std::derived_from<RetryingErrorHandler> T>
  struct Entry {
    explicit Entry(EFailure kind) {
      Makers()[kind] = []() -> std::unique_ptr<RetryingErrorHandler> { return std::make_unique<T>(); };
    }
  };

  static void Register(Client::QuibServiceFacade& facade);  // once for each facade, however often it is called

 private:
  using Maker = std::unique_ptr<RetryingErrorHandler> (*)();
  static std::map<EFailure, Maker>& Makers();
};

}  // namespace Quib
