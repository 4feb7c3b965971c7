#pragma once

#include <map>
#include <optional>

#include "source/Features/Arena/ArenaMilestoneReward.h"
#include "source/Features/BattleModes/BattleServiceBase.h"
#include "source/Features/Rewards/RewardInfoListHelper.h"

namespace Quib {

namespace Client {
struct ArenaEvaluateResult;
struct TArenaEventStatus;
struct TArenaLeaderboard;
struct TEvaluateArenaTournamentResponse;
struct TFinishArenaBattleResponse;
}  // namespace Client
class ArenaPersonalPusherService;
class ArenaTournamentInfo;
class ArenaTournamentPusherService;
class GadgetService;
class GameItemService;
class GlobalTimeService;
class InventoryService;
class RewardInfoServiceOnline;
enum class ETournamentState : int32_t;
struct ArenaBattleDefendedData;
struct ArenaBattleStateData;
struct ArenaLeaderboardPusherData;

ENUM(ETournamentUpdateType, State = 0, Leaderboard = 1);

// Arena tournaments, the player's part in them, and the battles. One of a request's callbacks is always called, even
// after a failure. During a battle, polls don't change the player's part in its tournament.
class ArenaTournamentService : public BattleServiceBase {
 public:
  using Ids = std::vector<std::string>;
  using Done = Engine::Callback<void()>;
  using Started = Engine::Callback<void(const Client::TBattleParameters&)>;
  using Tournament = std::shared_ptr<ArenaTournamentInfo>;
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;
  using RewardDrops = RewardInfoListHelper::Drops;

  ArenaTournamentService(ClientServices& parent, Engine::Ref<ArenaTournamentPusherService> pools,
                         Engine::Ref<ArenaPersonalPusherService> personalChannel,
                         Engine::Ref<RewardInfoServiceOnline> rewardInfoService,
                         Engine::Ref<InventoryService> inventoryService, Engine::Ref<GameItemService> gameItemService,
                         Engine::Ref<GlobalTimeService> timeService, Engine::Ref<GadgetService> gadgetService);
  void Initialize() override;

  // ---- The known tournaments

  Engine::Event<const Tournament&, ETournamentUpdateType> OnTournamentUpdated;
  Engine::Event<> OnTournamentListChanged;  // tournaments were added or removed
  std::vector<Tournament> GetAllTournaments() const;
  Tournament GetTournamentById(const std::string& id) const;  // null if unknown
  ETournamentState GetState(const ArenaTournamentInfo& tournament) const;
  static bool HasFulfilledAllRequirements(const ArenaTournamentInfo& tournament);

  // ---- Requests. A poll adds new tournaments; during a battle it ends at once

  void RequestPollEvaluate(bool getConfigs, Done evaluated = {});
  void RequestPollStatus(Ids tournamentIds, bool highPriority = false);
  void RequestLeaderboards(Ids tournamentIds);
  void RequestConfigs(Ids tournamentIds);  // when their dates may have changed
  Engine::Event<> OnPollArenaFlowEnd, OnTournamentBuildCompleted;
  bool TournamentFirstTimeBuild = false;  // a poll has returned tournaments since the start

  // ---- Taking part

  void RequestArenaSubscribe(const std::string& tournamentId, Ids defenders, Done joined, Done failed);
  Engine::Event<const Tournament&> OnBattleDefended;  // an opponent has attacked the player's team
  using Claimed = Engine::Callback<void(const Tournament& tournament, const Drops& rewards, int32_t maskCount)>;
  void RequestClaimRewards(const std::string& tournamentId, Claimed claimed, Done failed);

  // ---- Battles

  void RequestStartBattle(Ids attackers, const std::string& tournamentId, const std::string& opponentId,
                          Started started, Done refused);
  void RequestFinishBattle(const std::string& tournamentId, EndedBattle battle, Done callback);
  void RequestTimeoutStatus(const std::string& tournamentId);  // when the battle takes too long
  void SetBattleInProgress(const std::string& tournamentId) {
    _battleInProgressId = tournamentId;
    _isAwaitingBattle = false;
  }
  bool IsTournamentBattleInProgress(const std::string& tournamentId) const;

  // ---- Rewards

  std::optional<ArenaMilestoneReward> TryPopAvailableMilestoneRewards(const std::string& tournamentId);
  // Loads those tables of rewards that aren't loaded yet.
  void GetArenaRewardHashInfoList(Engine::Ref<RewardInjection> injection, Ids rewardHashes, Done callback, Done failed);
  void GetArenaRewardDrops(Engine::Ref<RewardInjection> injection, const std::string& rewardHash, bool enableSpecial,
                           Engine::Callback<void(const RewardDrops&)> callback,
                           Engine::Callback<void(const std::string& rewardHash)> failed);
  void UpdateArenaRewardDropsNonAlloc(RewardDrops& drops, const std::string& rewardHash, bool enableSpecial) const;

 private:
  using Results = std::vector<Client::ArenaEvaluateResult>;
  using States = std::vector<Client::TArenaEventStatus>;

  // ---- Polls
  void ApplyEvaluation(bool hasConfigs, const Client::TEvaluateArenaTournamentResponse& response);
  void Update(const Tournament& tournament, const Client::ArenaEvaluateResult& result);
  void RequestStates(const Ids& tournamentIds, RequestQueue priority, Engine::Callback<void(const States&)> callback,
                     Done failed);
  void Poll(const Ids& tournamentIds, RequestQueue priority, const Results& unknown);
  void Build(const Results& results, const States& states);
  void HandleMissingPool(const std::string& tournamentId);
  void UpdateStates(const States& states);
  void RefreshStates(const Ids& tournamentIds);
  void MarkAsUnknown(const Ids& tournamentIds);
  void RequestUnknownParts();
  bool Forget(const std::string& tournamentId);  // whether the tournament was known

  // ---- Leaderboards
  void ApplyLeaderboard(const Tournament& tournament, const Client::TArenaLeaderboard& record);
  bool IsStateOutdated(const ArenaTournamentInfo& tournament, size_t competitors) const;

  // ---- Updates
  void ApplyState(const ArenaBattleStateData& update);
  void ApplyLeaderboardUpdate(const ArenaLeaderboardPusherData& update);
  void ApplyDefence(const ArenaBattleDefendedData& update);

  // ---- Gadgets
  void BlockAllGadgets();
  void BlockGadgets(const Tournament& tournament, ETournamentUpdateType);
  void UnblockGadgets(const std::string& poolId);

  // ---- After a battle
  void ApplyEndedBattle(const std::string& tournamentId, const Client::TFinishArenaBattleResponse& response);
  ArenaMilestoneReward MakeMilestoneReward(const ArenaTournamentInfo& tournament, size_t milestone, const Drops& drops,
                                           PiecesByCharacter& pieces) const;

  Engine::Ref<ArenaTournamentPusherService> _pools;
  Engine::Ref<ArenaPersonalPusherService> _personalChannel;
  Engine::Ref<RewardInfoServiceOnline> _rewardInfoService;
  Engine::Ref<InventoryService> _inventoryService;
  Engine::Ref<GameItemService> _gameItemService;
  Engine::Ref<GlobalTimeService> _timeService;
  Engine::Ref<GadgetService> _gadgetService;
  std::vector<Tournament> _tournaments;  // each keeps its object as long as it is known
  std::string _battleInProgressId;       // id of the battle's tournament; "": no battle
  bool _isAwaitingBattle = false;        // the request to start that battle is pending
  std::map<std::string, std::vector<ArenaMilestoneReward>> _milestoneRewards;  // by tournament id, lowest first
  std::optional<RewardInfoListHelper> _rewards;
};

}  // namespace Quib
