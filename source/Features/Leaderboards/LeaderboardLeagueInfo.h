#pragma once

#include <map>
#include <string>

#include "engine/core/Object.h"

namespace Quib {

namespace Client {
enum class TEAssetType : int32_t;
}

// A league of a leaderboard, between its neighbours.
class LeaderboardLeagueInfo : public Engine::Object {
 public:
  std::map<Client::TEAssetType, std::string> AssetMap;
  int32_t MinRankTrophies = 0;
  std::string LeaderboardId, LeagueId;
  std::string NextLeagueId, PreviousLeagueId;  // "": there is no higher league; no lower one
  std::string LeagueNameLocalizationKey;
};

}  // namespace Quib
