#pragma once

#include "protocol/leagues.h"
#include "source/Features/Leaderboards/LeaderboardRecords.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

// The leaderboards with leagues: their players, rewards and seasons. The player sees a message for each request that
// fails.
class LeaderboardServiceOnline : public IClientSubService {
 public:
  using Id = const std::string&;
  using Done = Engine::Callback<void()>;
  using Configs = std::vector<LeaderboardConfig>;
  using Ranking = std::shared_ptr<const LeaderboardRankingInfo>;
  using Rewards = std::shared_ptr<const LeaderboardRewardsInfo>;

  using IClientSubService::IClientSubService;
  void Initialize() override;

  void GetLeaderboardConfigs(Engine::Callback<void(const Configs&)> callback, Done failed);
  void GetLeagues(Id leaderboardId, Engine::Callback<void(const LeaderboardLeagues&)> callback);
  void GetMyLeague(Id leaderboardId, Engine::Callback<void(const Ranking&)> callback, Done failed);
  void GetLeagueTopPlayers(Id leaderboardId, Id leagueId, Engine::Callback<void(const Ranking&)> callback, Done failed);
  void CheckPromotion(Id leaderboardId, Engine::Callback<void(const CheckPromotionResponse&)> callback, Done failed);

  // ---- Rewards

  void GetRewards(Id leaderboardId, Id leagueId, Engine::Callback<void(const Rewards&)> callback, Done failed);
  void GetMyLeagueRewards(Id leaderboardId, Engine::Callback<void(const Rewards&)> callback, Done failed);
  void GetPayoutTime(Id leaderboardId, Engine::Callback<void(const LeaderboardPayoutSchedule&)> callback);
  void ClaimPromotionReward(Id leaderboardId, Id leagueId, Id rewardId, Done claimed);
  void ClaimEndOfSeason(Id leaderboardId, Done callback);

  // How the last season has ended for the player, and when this one ends.
  std::map<std::string, Client::TLeagueResetInfo> LeagueResetInfoMap;  // by leaderboard
  void RequestLeaderboardResetInfo(Done callback);
  void ForgetSeasonRewards(Id leaderboardId);  // the player has seen them, so no later response brings them back

 private:
  // By leaderboard: the NextResetTimestamp that came with the rewards that were last shown.
  std::map<std::string, int64_t> _shownSeasons;
};

}  // namespace Quib
