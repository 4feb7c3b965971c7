/*
 * Passes on leaderboard points found in service responses: creating the singleton registers one
 * handler, which raises DispatchCallback for each response with deltas and ignores the others.
 */
#include "source/Features/Leaderboards/EventLeaderboardDeltaDispatcher.h"

#include "client/QuibPlatformFacade.h"

namespace Quib {

EventLeaderboardDeltaDispatcher::EventLeaderboardDeltaDispatcher() {
  struct Listener : Client::IParsedServiceResponseHandler {
    void Handle(const Client::ParsedServiceResponse& reply) override {
      const Deltas& deltas = reply.EventLeaderboardsDeltas();
      if (!deltas.empty()) Instance().DispatchCallback.Raise(deltas);
    }
  };
  Client::QuibPlatformFacade::Instance().RegisterParsedServiceResponseHandler(std::make_unique<Listener>());
}

}  // namespace Quib
