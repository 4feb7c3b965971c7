#pragma once

#include "client/SortedMap.h"
#include "engine/core/Callback.h"
#include "framework/Locator/Singleton.h"

namespace Quib {

// Tells of the points that any call to the server has brought the player in events' leaderboards. It listens to all
// replies.
class EventLeaderboardDeltaDispatcher : public Morvent::Singleton<EventLeaderboardDeltaDispatcher> {
 public:
  using Deltas = Client::SortedMap<std::string, std::vector<int32_t>>;  // points by leaderboard
  Engine::Event<const Deltas&> DispatchCallback;

 private:
  friend Morvent::Singleton<EventLeaderboardDeltaDispatcher>;
  EventLeaderboardDeltaDispatcher();
};

}  // namespace Quib
