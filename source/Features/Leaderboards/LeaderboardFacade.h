#pragma once

#include <string>

#include "engine/core/Error.h"

namespace Quib {

enum class PlayerFeatureType : int32_t;

// The leagues, and the player's place in them.
class LeaderboardFacade : public Engine::Object {
 public:
  virtual std::string GetLeaderboardId(PlayerFeatureType /*feature*/) const {  // "": it has none
    Engine::NotBuilt("LeaderboardFacade::GetLeaderboardId");
  }
  virtual std::string GetPlayerLeagueId(const std::string& /*leaderboardId*/) const {  // "": he is in none
    Engine::NotBuilt("LeaderboardFacade::GetPlayerLeagueId");
  }

 protected:
  LeaderboardFacade() = default;
};

}  // namespace Quib
