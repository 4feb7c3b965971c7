#pragma once

#include "client/SortedMap.h"
#include "engine/core/Callback.h"
#include "framework/Locator/Singleton.h"

namespace Quib {

// Reads the responses to all requests, and announces the points that they have brought the player in events'
// leaderboards.
class EventLeaderboardDeltaDispatcher : public Morvent::Singleton<EventLeaderboardDeltaDispatcher> {
 public:
  using Deltas = Client::SortedMap<std::string, std::vector<int32_t>>;  // points by leaderboard
  Engine::Event<const Deltas&> DispatchCallback;

 private:
  friend Morvent::Singleton<EventLeaderboardDeltaDispatcher>;
  EventLeaderboardDeltaDispatcher();
};

}  // namespace Quib
