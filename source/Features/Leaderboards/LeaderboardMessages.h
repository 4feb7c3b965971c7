#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace Quib {

namespace Client {
struct TReward;
}
class EventLeaderboardInfo;
class LeaderboardLeagueInfo;
struct LeaderboardRewardsInfo;
enum class PlayerFeatureType : int32_t;
struct EventLeaderboardTabMessage {
  std::shared_ptr<EventLeaderboardInfo> Info;
};
struct LeaderboardSelectedMessage {
  Quib::PlayerFeatureType PlayerFeatureType = {};
};

// News about the player's league.
struct LeagueInfoMessage {
  std::shared_ptr<LeaderboardLeagueInfo> Info;
};
struct LeagueEndOfSeasonMessage : LeagueInfoMessage {
  std::shared_ptr<LeaderboardLeagueInfo> LastLeagueInfo;  // null: the new season no longer has it
  std::shared_ptr<Client::TReward> Rewards;
  std::string LeaderboardId;
};
struct LeaguePromotionMessage : LeagueInfoMessage {
  std::shared_ptr<const LeaderboardRewardsInfo> Rewards;
  bool IsLastPromotion = false;
  bool IsNewMaxLeague = false;  // the player has reached this league for the first time
};
struct LeagueDemotionMessage : LeagueInfoMessage {};

}  // namespace Quib
