#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/core/Object.h"
#include "engine/core/Type.h"

namespace Quib {

ENUM(EEventLeaderboardState, Preview = 0, Started = 1, Claim = 2, DidNotParticipate = 3, Claimed = 4, Ended = 5);

// How an event is scored.
struct EventLeaderboardConfig {
  std::string Id, Name;
  std::string ScoreIcon;                          // where the picture of its points lies
  std::map<std::string, int32_t> RewardScoreMap;  // the points that a reward brings, by its id
};

// The leaderboard of an event, as the player stands in it.
class EventLeaderboardInfo : public Engine::Object {
 public:
  std::string InstanceId, EventId;
  EEventLeaderboardState State = EEventLeaderboardState::Ended;
  std::shared_ptr<EventLeaderboardConfig> Config;  // none: not there yet
};

}  // namespace Quib
