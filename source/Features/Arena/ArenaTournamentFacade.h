#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "source/Common/Downloads/DownloadableAsset.h"
#include "source/Game/Services/ServerAlarm.h"

namespace Quib {

class ArenaLocalNotificationManager;
class ArenaTournamentInfo;
class ArenaTournamentService;
class GameItemFacade;
class GIItemDropEntity;
class GlobalTimeFacade;
class InventoryFacade;
class InventoryService;
class MobileFacade;
class RewardDrop;
class RewardInjection;
class RewardPopupFacade;
class Team;
class TeamSelectionFacade;
enum class EArenaInfoPopupTab : int32_t;
enum class ETournamentUpdateType : int32_t;
struct ArenaBattleScriptDto;
struct ArenaMilestoneReward;
struct FeatureUnlockedMessage;
struct SubscriptionCost;
struct TeamSelectionContext;
struct TournamentMatchmakingItemContext;

// The state of a tournament for the player.
ENUM(ETournamentState, Preview = 0, StartElegible = 1, BattlesReady = 2, WaitingForBattleReady = 3,
     StartNotElegible = 4, Claimable = 5, Claimed = 6, BattlesDone = 7, ClaimNotElegible = 8, Ended = 9, Unknown = 10);

// The arena's tournaments, as screens show them. It polls the server regularly, and whenever a tournament enters
// another phase.
class ArenaTournamentFacade : public Engine::Object {
 public:
  using Ids = std::vector<std::string>;
  using Done = Engine::Callback<void()>;
  using Tournament = std::shared_ptr<ArenaTournamentInfo>;
  using Tournaments = std::vector<Tournament>;
  using RewardDrops = std::vector<std::shared_ptr<RewardDrop>>;

  ArenaTournamentFacade(Engine::Ref<ArenaTournamentService> arenaService, Engine::Ref<InventoryFacade> inventoryFacade,
                        Engine::Ref<TeamSelectionFacade> teamSelectionFacade,
                        Engine::Ref<RewardPopupFacade> rewardPopupFacade,
                        Engine::Ref<GlobalTimeFacade> globalTimeFacade, Engine::Ref<MobileFacade> mobileFacade,
                        Engine::Ref<RewardInjection> rewardInjection, Engine::Ref<GameItemFacade> gameItemFacade,
                        Engine::Ref<InventoryService> inventoryService);
  ~ArenaTournamentFacade() override;

  // ---- The tournaments

  Engine::Event<const Tournament&, ETournamentUpdateType>& OnTournamentUpdated();
  Engine::Event<>& OnTournamentListChanged();
  Engine::Event<const Tournament&>& OnBattleDefended();
  Tournaments GetAllTournaments() const;
  Tournaments GetArenaTournamentListOrderedByPriority() const;
  Tournament GetTournamentById(const std::string& id) const;  // null if unknown
  virtual ETournamentState GetState(const ArenaTournamentInfo& tournament) const;
  EArenaInfoPopupTab GetTotemTargetTabForTournament(const ArenaTournamentInfo& tournament) const;
  static bool IsInTimeLimitToShowTimer(float remainingSeconds);

  void PollTournaments(Done evaluated = {});  // also called after a failure
  bool IsRequestingTournaments = false;
  Engine::Event<> OnPollTournamentsResponse;
  void RequestLeaderboard(const std::string& tournamentId);

  // ---- What the player has seen; stored on the device

  void MarkThisEventAsSeen(const ArenaTournamentInfo& tournament);  // only in its current state
  void MarkEventsAsSeen();
  bool AreAllEventsSeen() const;
  Engine::Event<> OnTournamentMarkAsSeen;
  // Pools in which the player was attacked since last opening their battle log.
  virtual bool HasBattleLogChanged(const std::string& poolId) const;
  virtual void AddHasBattleLogChanged(const std::string& poolId);
  virtual void RemoveHasBattleLogChanged(const std::string& poolId);

  // ---- Taking part

  void StartDefendersSetup(const Tournament& tournament);
  const SubscriptionCost* GetSubscriptionCost(const ArenaTournamentInfo& tournament) const;  // null: joining is free
  void SetCompetitorsNonAlloc(const Tournament& tournament, std::vector<TournamentMatchmakingItemContext>& competitors,
                              Ids& taggedCharacterIds) const;
  void HandleSetArenaAttackersError();  // returns to the team selection
  // Loads the record of a battle. `path` is relative to the address of all records. Returns null if there is no record.
  // The callback gets null if it can't be loaded.
  using BattleScript = std::shared_ptr<ArenaBattleScriptDto>;
  static DownloadableAssetRef<BattleScript> RequestBattleScript(const std::string& path,
                                                                Engine::Callback<void(const BattleScript&)> callback);

  // ---- The end

  void LeaveToHub(const Tournament& tournament);  // after a poll of the tournament's state
  // Tells the player that the tournament is over, then opens the hub. All texts are keys.
  void ShowTournamentOver(const Tournament& tournament, const std::string& title, const std::string& text,
                          const std::string& button = "bt_ok");
  void RequestClaimTournamentRewards(const Tournament& tournament);
  bool TryPopMilestoneRewards(const Tournament& tournament);  // shows the next reward and returns true, if there is one
  void ShowTournamentRewardsPopup(const ArenaTournamentInfo& tournament, const ArenaMilestoneReward& milestone);
  void OpenMaskInfoPopup();
  void GetArenaRewardHashInfoList(Ids rewardHashes, Done callback, Done failed);
  void GetArenaRewardDrops(const std::string& rewardHash, bool enableSpecial,
                           Engine::Callback<void(const RewardDrops&)> callback,
                           Engine::Callback<void(const std::string& rewardHash)> failed);
  void UpdateArenaRewardDropsNonAlloc(RewardDrops& drops, const std::string& rewardHash, bool enableSpecial) const;

 protected:
  ArenaTournamentFacade();

 private:
  // ---- Polls
  void Begin();
  void HandleFeatureUnlocked(const FeatureUnlockedMessage& message);
  void HandlePollEnd();
  void ScheduleNextPoll();

  void ForgetOldBattleLogs();
  void SaveBattleLogs() const;

  // ---- Taking part
  bool OnDefenderTeamSelectionCompleted(const std::shared_ptr<Team>& team, TeamSelectionContext& context);
  void Join(const Tournament& tournament, Ids defenders);
  void ResetAndPoll(const Tournament& tournament, Done callback);
  void ShowClaimed(const Tournament& tournament, const std::vector<std::shared_ptr<GIItemDropEntity>>& rewards,
                   int32_t maskCount);

  Engine::Ref<ArenaTournamentService> _arenaService;
  Engine::Ref<InventoryFacade> _inventoryFacade;
  Engine::Ref<TeamSelectionFacade> _teamSelectionFacade;
  Engine::Ref<RewardPopupFacade> _rewardPopupFacade;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
  Engine::Ref<RewardInjection> _rewardInjection;
  Engine::Ref<GameItemFacade> _gameItemFacade;
  Engine::Ref<InventoryService> _inventoryService;
  Engine::Owned<ArenaLocalNotificationManager> _arenaLocalNotificationManager;
  std::optional<ServerAlarm> _nextPoll;
  bool _isFirstEvaluate = true;                     // the first poll also requests the configurations
  std::map<std::string, int32_t> _seenArenaEvents;  // tournament id → the ETournamentState that the player has seen
  Ids _battleLogsChanged;                           // ids of pools
  bool _cleanedBattleLogs = false;                  // whether logs of tournaments that are over were removed
};

}  // namespace Quib
