#pragma once

#include <map>
#include <optional>

#include "source/Common/Assets/FibonacciBackoff.h"
#include "source/Common/Util/PendingCalls.h"
#include "source/Features/Leaderboards/LeaderboardStrategy.h"
#include "source/Game/Services/ServerAlarm.h"

namespace Quib {

class GameItemFacade;
class GIModel;
class InboxFacade;
class LeaderboardLeaguePalleteLoader;
struct LeaderboardLeagueAssets;

// The leaderboards with leagues, and the player's place in them. A leaderboard that is unknown, or isn't open to the
// player, has no leagues, and requests for its players and rewards fail at once.
class LeaderboardFacade : public Engine::Object {
 public:
  using Id = const std::string&;
  using Done = Engine::Callback<void()>;
  using League = std::shared_ptr<LeaderboardLeagueInfo>;
  using Ranking = LeaderboardServiceOnline::Ranking;
  using Rewards = LeaderboardServiceOnline::Rewards;

  LeaderboardFacade(Engine::Ref<LeaderboardServiceOnline> leaderboardService,
                    Engine::Ref<GameItemFacade> gameItemFacade, Engine::Ref<InventoryFacade> inventoryFacade,
                    Engine::Ref<InboxFacade> inboxFacade, Engine::Ref<GlobalTimeService> timeService);

  // ---- The list of leaderboards

  bool Initialized = false;                  // the leaderboards are known
  Engine::Event<> LeaderboardReadyCallback;  // the leaderboards that are open to the player may have changed
  virtual std::string GetLeaderboardId(PlayerFeatureType feature) const;  // "": the feature has no leaderboard
  bool HasLeaderboard(PlayerFeatureType feature) const { return !GetLeaderboardId(feature).empty(); }
  bool HasFeatureAndLeaderboard(PlayerFeatureType feature) const;
  std::vector<std::shared_ptr<LeaderboardConfig>> GetOpenLeaderboards() const;
  PlayerFeatureType GetLeaderboardFeature(Id leaderboardId) const;
  std::string GetLeaderboardDescriptionKey(Id leaderboardId) const;
  std::string GetCurrencyId(Id leaderboardId) const;
  // The points that are won or lost there.
  std::shared_ptr<GIModel> GetRewardEloItemByLeaderboardId(Id leaderboardId) const;
  virtual std::shared_ptr<GIModel> GetRewardEloItemByFeature(PlayerFeatureType feature) const;

  // ---- Leagues

  void GetAllLeagues(Id leaderboardId, Engine::Callback<void(const LeaderboardConfig::Leagues&)> callback);
  bool HasLeagues(Id leaderboardId) const;
  virtual League GetLeague(Id leaderboardId, Id leagueId) const;  // none: unknown
  League GetLeagueByIndex(Id leaderboardId, int32_t index) const;
  // Counts from 0, the lowest league; also returns 0 for an unknown one.
  virtual int32_t GetIndexByLeague(Id leaderboardId, Id leagueId) const;
  std::string GetTopLeague(Id leaderboardId) const;
  League GetNextLeague(Id leaderboardId, Id leagueId) const;
  static std::string NameOf(const LeaderboardLeagueInfo& league);  // in the player's language, in capitals
  // Loads the colours, the picture and the name of a league. `loaded` gets the name alone if the league has no look,
  // and nothing if there is no league. It isn't called if `loader` meanwhile loads another look or is disposed of.
  static void LoadLeaderboardLeagueAssets(
      LeaderboardLeaguePalleteLoader& loader, const League& league,
      Engine::Callback<void(const LeaderboardLeagueAssets&, const std::string& leagueAssetId)> loaded);

  // ---- The player

  Engine::Event<> OnPlayerLeaderboardGet;  // the player's own ranking has come
  // For "" this requests the player's own league.
  void GetLeagueRankInfo(Id leaderboardId, Id leagueId, Engine::Callback<void(const Ranking&)> callback,
                         Done failed = {});
  League GetPlayerLeagueInfo(Id leaderboardId) const;  // by the last ranking
  virtual std::string GetPlayerLeagueId(Id leaderboardId) const;
  const LeaderboardCompetitorInfo* GetCompetitorInfo(Id leaderboardId) const;  // the player's own row; none: not known
  int32_t GetCurrentEloAmount(Id leaderboardId) const;
  bool IsEloRatingAmountDirty(Id leaderboardId) const;
  void CheckUpdateEloCurrency(Id leaderboardId);
  bool HasPlayerBeenPromotedTo(Id leaderboardId, Id leagueId) const;

  // ---- Rewards

  void GetRewards(Id leaderboardId, Id leagueId, Engine::Callback<void(const Rewards&)> callback, Done failed = {});
  bool IsPlayerInsideRange(Id leaderboardId, const LeaderboardReward& range, bool isPlayerLeague) const;
  std::optional<LeaguePayout> GetPayoutTime(Id leaderboardId) const;  // none: the leaderboard never pays out
  void ClaimPromotionReward(Id leaderboardId, Id leagueId, Id rewardId, Done claimed);
  void ClaimEndOfSeasonReward(Id leaderboardId, Done callback);
  int64_t GetSeasonEnd(Id leaderboardId) const;   // server time; 0: not known
  bool HasSeasonRewards(Id leaderboardId) const;  // from the last season, not shown to the player yet
  void CheckEndOfSeason(Id leaderboardId);        // shows the player once what the last season has brought

 protected:
  LeaderboardFacade() = default;

 private:
  struct Leaderboard {
    std::shared_ptr<LeaderboardConfig> Config;
    Engine::Owned<LeaderboardStrategy> Strategy;  // none: the leaderboard isn't open to the player
  };
  struct SeasonRequests {
    FibonacciBackoff Minutes;  // the wait between two requests
    double Next = 0;           // when to send the next request, in game time
  };
  void RequestConfigs();
  void ApplyConfigs(const LeaderboardServiceOnline::Configs& configs);
  void OpenLeaderboards();
  void RequestSeasons(Id leaderboardId);
  PlayerFeatureType FeatureOf(const LeaderboardConfig& config) const;
  const Leaderboard* Find(Id leaderboardId) const;
  LeaderboardStrategy* StrategyOf(Id leaderboardId) const;  // none: the leaderboard isn't open to the player

  Engine::Ref<LeaderboardServiceOnline> _leaderboardService;
  Engine::Ref<GameItemFacade> _gameItemFacade;
  Engine::Ref<InventoryFacade> _inventoryFacade;
  Engine::Ref<GlobalTimeService> _timeService;
  std::vector<Leaderboard> _leaderboards;  // in the server's order
  PendingCalls _configCalls;
  std::optional<ServerAlarm> _nextTry;  // to request the list of leaderboards again
  FibonacciBackoff _minutesToNextTry;
  std::map<std::string, SeasonRequests> _seasonRequests;  // by leaderboard
};

}  // namespace Quib
