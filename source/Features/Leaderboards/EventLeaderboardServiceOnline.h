#pragma once

#include <optional>

#include "source/Common/Util/PendingCalls.h"
#include "source/Features/Leaderboards/EventLeaderboardDeltaDispatcher.h"
#include "source/Features/Leaderboards/EventLeaderboardInfo.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TGetLeaderboardsResponse;
struct TGetLeaderboardViewResponse;
}  // namespace Client
class GIItemDropEntity;
class GlobalTimeService;

// The leaderboards of events. Points that the player wins count at once; everything else is requested.
class EventLeaderboardServiceOnline : public IClientSubService {
 public:
  using Id = const std::string&;
  using Done = Engine::Callback<void()>;
  using Info = std::shared_ptr<EventLeaderboardInfo>;
  using Competitors = EventLeaderboardInfo::Competitors;
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;

  EventLeaderboardServiceOnline(ClientServices& parent, Engine::Ref<GlobalTimeService> timeService)
      : IClientSubService(parent), _timeService(std::move(timeService)) {}
  void Initialize() override;

  // ---- The list of leaderboards

  Engine::Event<> OnEventListHasChanged;
  void RequestLeaderboards(bool retrieveConfigs);  // does nothing during a battle
  std::vector<Info> GetEventLeaderboards() const;
  Info GetLeaderboardInfoFromCache(Id instanceId) const;  // none: unknown
  void DeleteAllianceEventsImmediately();
  void OutdateAllEventLeaderboards();

  // ---- Standings. After a failure the list of competitors is empty

  void GetTopThreeCompetitors(Id instanceId, Engine::Callback<void(const Competitors&)> callback);
  // Gets the top of a tier and the places nearest to the player. With isGettingPlayerTier, it gets the player's new
  // tier instead if the player has moved to another one.
  using Standing = Engine::Callback<void(const Competitors&, int32_t tierIndex)>;
  void GetLeaderboardTierCompetitors(Id instanceId, int32_t tierIndex, bool isGettingPlayerTier, Standing callback);
  static int32_t GetExpectedTopCompetitorsCountForTier(const EventLeaderboardTier& tier);
  void GetRangeBoundScores(Id instanceId, Done callback);

  // What the members of an alliance have contributed; the player's own row may be missing.
  struct ContributionParams {
    std::string AllianceId, LeaderboardInstanceId;
    int32_t SizeLeaderboard = 0;
    bool Force = false;  // sends a request even if the contributions are known
    int32_t StartPointLeaderBoard = 0;
  };
  using Contributions =
      Engine::Callback<void(const Competitors& members, const std::optional<EventLeaderboardCompetitor>& player)>;
  // Returns false if the contributions were known already.
  bool GetAllianceIndividualContribution(const ContributionParams& params, Contributions callback, Done failed);

  // ---- The end of an event. It stays listed until `eventClaimedEndTimestamp`; none: the claim has failed

  using Claimed = Engine::Callback<void(const Drops&, std::optional<int64_t> eventClaimedEndTimestamp)>;
  void ClaimLeaderboardReward(Id instanceId, Claimed callback);

 private:
  struct AllianceStanding {
    Competitors Members;
    std::optional<EventLeaderboardCompetitor> Player;
    double UpToDateUntil = 0;  // game time
    std::vector<std::pair<Contributions, Done>> Waiting;
  };
  using View = Client::TGetLeaderboardViewResponse;
  void RequestView(Id instanceId, int32_t start, int32_t size, Engine::Callback<void(const View&)> callback,
                   Done failed);
  void ApplyTop(const Info& info, int32_t tierIndex, bool isGettingPlayerTier, const View& view,
                const Standing& callback);
  bool Update(const Client::TGetLeaderboardsResponse& response);
  void ApplyPoints(const EventLeaderboardDeltaDispatcher::Deltas& deltas);
  void ReadBadges();
  void SaveBadges() const;

  Engine::Ref<GlobalTimeService> _timeService;
  std::map<std::string, Info> _leaderboards;  // by instance
  std::map<std::string, std::shared_ptr<EventLeaderboardConfig>> _configs;
  std::map<std::string, AllianceStanding> _allianceStandings;  // by alliance and instance
  PendingCalls _listCall;
};

}  // namespace Quib
