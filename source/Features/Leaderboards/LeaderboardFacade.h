#pragma once

#include <memory>
#include <string>

#include "engine/core/Error.h"

namespace Quib {

class GIModel;
class LeaderboardLeagueInfo;
enum class PlayerFeatureType : int32_t;

// The leagues, and the player's place in them.
class LeaderboardFacade : public Engine::Object {
 public:
  virtual std::string GetLeaderboardId(PlayerFeatureType /*feature*/) const {  // "": it has none
    Engine::NotBuilt("LeaderboardFacade::GetLeaderboardId");
  }
  virtual int32_t GetIndexByLeague(const std::string& /*leaderboardId*/, const std::string& /*leagueId*/) const {
    Engine::NotBuilt("LeaderboardFacade::GetIndexByLeague");  // from 0, the lowest league; 0 also for an unknown one
  }
  virtual std::shared_ptr<LeaderboardLeagueInfo> GetLeague(const std::string& /*leaderboardId*/,
                                                           const std::string& /*leagueId*/) const {  // none: unknown
    Engine::NotBuilt("LeaderboardFacade::GetLeague");
  }
  virtual std::string GetPlayerLeagueId(const std::string& /*leaderboardId*/) const {  // "": he is in none
    Engine::NotBuilt("LeaderboardFacade::GetPlayerLeagueId");
  }
  // What is won or lost there: trophies, masks.
  virtual std::shared_ptr<GIModel> GetRewardEloItemByFeature(PlayerFeatureType /*feature*/) const {
    Engine::NotBuilt("LeaderboardFacade::GetRewardEloItemByFeature");
  }

 protected:
  LeaderboardFacade() = default;
};

}  // namespace Quib
