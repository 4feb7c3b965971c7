#pragma once

#include <optional>
#include <set>

#include "source/Common/Util/PendingCalls.h"
#include "source/Features/Leaderboards/LeaderboardServiceOnline.h"
#include "source/Game/Services/RequestCache.h"

namespace Quib {

class GlobalTimeService;
class InventoryFacade;
class InventoryService;

// When a league pays out next.
struct LeaguePayout {
  int64_t MillisecondsLeft = 0;
  bool IsClaimPeriod = false;  // the last payout was less than an hour ago
};

// A leaderboard that is open to the player: the player's place there, the rewards, and the news of promotions and
// demotions.
class LeaderboardStrategy : public Engine::Object {
 public:
  using Id = const std::string&;
  using Done = Engine::Callback<void()>;
  using League = std::shared_ptr<LeaderboardLeagueInfo>;
  using Ranking = LeaderboardServiceOnline::Ranking;
  using Rewards = LeaderboardServiceOnline::Rewards;

  explicit LeaderboardStrategy(std::shared_ptr<LeaderboardConfig> config);

  // ---- The leagues

  void GetAllLeagues(Engine::Callback<void(const LeaderboardConfig::Leagues&)> callback);
  const LeaderboardConfig::Leagues& Leagues() const { return _config->LeaderboardLeagueInfos; }
  League GetLeagueByIndex(int32_t index) const;  // none: no such league
  int32_t GetIndexByLeague(Id leagueId) const;   // -1: no such league

  // ---- The player

  // Reuses the last response for a minute, unless the player's points have changed.
  void GetMyLeagueRankInfo(Engine::Callback<void(const Ranking&)> callback, Done failed);
  void GetLeagueTopPlayers(Id leagueId, Engine::Callback<void(const Ranking&)> callback, Done failed);
  // The last ranking that contained the player; null if there was none yet.
  const Ranking& PlayerRanking() const { return _playerRanking; }
  int32_t GetEloAmount() const;   // the player's trophies or masks, as the server has them
  bool IsEloAmountDirty() const;  // whether the player has won or lost some since the last visit to the home screen
  void CheckUpdateEloCurrency();  // corrects the inventory, which may be older than the server's ranking
  bool HasPlayerBeenPromotedTo(Id leagueId) const;

  // ---- Rewards

  // For "" this requests the rewards of the player's league.
  void GetRewards(Id leagueId, Engine::Callback<void(const Rewards&)> callback, Done failed);
  void ForgetRewards() { _rewards.clear(); }
  void ClaimPromotionReward(Id leagueId, Id rewardId, Done claimed);
  void ClaimEndOfSeasonReward(Done callback);
  std::optional<LeaguePayout> GetNextPayoutTime() const;  // none: the leaderboard never pays out
  // Called when the player has claimed a payout in the inbox.
  void UpdatePayoutLocalNotification(int64_t lastPayoutArrival);

 private:
  int32_t CurrencyAmount() const;
  void HandleScreen(bool isArrival);
  void SchedulePayoutNotification(bool alsoInClaimPeriod);
  void RequestCheckPromotion();
  void HandlePromotionCheck(const CheckPromotionResponse& response);
  void ShowPromotions(const std::vector<int32_t>& leagues, size_t next, const CheckPromotionResponse& response);
  void ShowDemotion(const CheckPromotionResponse& response);

  std::shared_ptr<LeaderboardConfig> _config;
  Engine::Ref<LeaderboardServiceOnline> _service;
  Engine::Ref<GlobalTimeService> _timeService;
  Engine::Ref<InventoryFacade> _inventoryFacade;
  Engine::Ref<InventoryService> _inventoryService;

  int32_t _eloRatingCount = 0;  // the player's trophies or masks at the last visit to the home screen
  RequestCache<Ranking> _ownRanking;
  Ranking _playerRanking;
  struct Waiting {
    Engine::Callback<void(const Ranking&)> Loaded;
    Done Failed;
  };
  std::vector<Waiting> _waitingForRanking;  // callers that wait for the pending request
  std::map<std::string, Rewards> _rewards;  // by league
  int64_t _lastScheduledNotification = 0;   // server time
  int32_t _highestLeague = -1;              // the highest that the player has ever reached; -1: not known yet
  std::set<int32_t> _shownPromotions;       // since the game has started
  PendingCalls _promotionCheck;
  std::vector<Done> _failedNewsRequests;  // failed requests for news, which are sent again when the player comes home
};

}  // namespace Quib
