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
class BackButtonFacade;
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
struct FeatureUnlockedMessage;
struct SubscriptionCost;
struct TeamSelectionContext;
struct TournamentLobbyCompetitorContext;
struct TournamentMatchmakingItemContext;

// How far a tournament is for the player.
ENUM(ETournamentState, Preview = 0, StartElegible = 1, BattlesReady = 2, WaitingForBattleReady = 3,
     StartNotElegible = 4, Claimable = 5, Claimed = 6, BattlesDone = 7, ClaimNotElegible = 8, Ended = 9, Unknown = 10);

// The arena's tournaments, as screens show them. Asks the server how they stand whenever one of them enters another phase.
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

  // ---- Which there are

  Engine::Event<const Tournament&, ETournamentUpdateType>& OnTournamentUpdated();
  Engine::Event<>& OnTournamentListChanged();
  Engine::Event<const Tournament&>& OnBattleDefended();
  Tournaments GetAllTournaments() const;
  Tournaments GetArenaTournamentListOrderedByPriority() const;
  Tournament GetTournamentById(const std::string& id) const;  // none: unknown
  virtual ETournamentState GetState(const ArenaTournamentInfo& tournament) const;
  EArenaInfoPopupTab GetTotemTargetTabForTournament(const ArenaTournamentInfo& tournament) const;
  static bool IsInTimeLimitToShowTimer(float remainingSeconds);

  void PollTournaments(Done evaluated = {});  // also called after a failure
  bool IsRequestingTournaments = false;
  Engine::Event<> OnPollTournamentsResponse;
  void RequestLeaderboard(const std::string& tournamentId);

  // ---- What the player has seen. The device remembers it

  void MarkThisEventAsSeen(const ArenaTournamentInfo& tournament);  // the event as it stands now
  void MarkEventsAsSeen();
  bool AreAllEventsSeen() const;
  Engine::Event<> OnTournamentMarkAsSeen;
  // Pools in which others have attacked him since he looked at their log.
  virtual bool HasBattleLogChanged(const std::string& poolId) const;
  virtual void AddHasBattleLogChanged(const std::string& poolId);
  virtual void RemoveHasBattleLogChanged(const std::string& poolId);

  // ---- Taking part

  void StartDefendersSetup(const Tournament& tournament);
  const SubscriptionCost* GetSubscriptionCost(const ArenaTournamentInfo& tournament) const;  // null: joining is free
  void SetCompetitorsNonAlloc(const Tournament& tournament, std::vector<TournamentMatchmakingItemContext>& competitors,
                              Ids& taggedCharacterIds) const;
  void HandleSetArenaAttackersError();  // back to the choice of a team
  // The record of a battle, at that place below the address of them all. None: there is no record. The callback gets none
  // if it can't be had.
  using BattleScript = std::shared_ptr<ArenaBattleScriptDto>;
  static DownloadableAssetRef<BattleScript> RequestBattleScript(const std::string& path,
                                                                Engine::Callback<void(const BattleScript&)> callback);

  // ---- Rewards

  void RequestClaimTournamentRewards(const Tournament& tournament);
  bool TryPopMilestoneRewards(const Tournament& tournament);  // shows the next one, if there is one
  void OpenMaskInfoPopup();
  void GetArenaRewardHashInfoList(Ids rewardHashes, Done known, Done failed);
  void GetArenaRewardDrops(const std::string& rewardHash, bool enableSpecial,
                           Engine::Callback<void(const RewardDrops&)> known,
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
  void RunAnew(const Tournament& tournament, Done answered);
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
  bool _isFirstEvaluate = true;                     // the first one also asks for the configurations
  std::map<std::string, int32_t> _seenArenaEvents;  // by tournament: its ETournamentState when he looked
  Ids _battleLogsChanged;                           // pools
  bool _cleanedBattleLogs = false;                  // of tournaments that are no more
};

}  // namespace Quib
