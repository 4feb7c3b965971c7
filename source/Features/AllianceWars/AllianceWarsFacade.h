#pragma once

#include <map>

#include "framework/Locator/IDisposable.h"
#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/Util/ThrottledCall.h"
#include "source/Features/AllianceWars/AllianceWarsMessages.h"
#include "source/Features/AllianceWars/Models/EAllianceWarsPhase.h"
#include "source/Features/BattleModes/IStageInfo.h"
#include "source/Game/Services/ServerAlarm.h"

namespace Engine {
struct Texture;
}

namespace Quib {

namespace Battle {
class CustomFloat;
}
namespace Client {
struct ErrorResponse;
struct TAllianceWarStateEntry;
struct TBattleParameters;
struct TWarNodeState;
enum class EEligibilityStatus : int32_t;
}  // namespace Client
class AllianceBuffCache;
class AllianceFacade;
class AllianceWarsEventData;
class AllianceWarsNodeStageInfo;
class AllianceWarsPusherService;
class AllianceWarsRewardsLoader;
class AllianceWarsServiceOnline;
class AllianceWarsTotemInfo;
class AllianceWarsWarLog;
class BackButtonFacade;
class BattleFacade;
class FailureListener;
class GadgetService;
class GameEnergyService;
class GameItemFacade;
class GICharacterAttributeData;
class GIGameEnergy;
class GlobalTimeFacade;
class InventoryFacade;
class PlayerItemAlliance;
class PlayerItemGameEnergy;
class QuibStateManager;
class RewardInfoList;
class RewardsFacade;
class Team;
class WarGroupStateInfo;
class WarMapConfig;
class WarMapStateInfo;
class WarNodeStateInfo;
class WarOverallScoreStateInfo;
enum class EAllianceChangeType : int32_t;
enum class ERoleInAlliance : int32_t;
struct AllianceFlagPaletteAsset;
struct AllianceWarsInvasionResult;
struct AllianceWarsMessage;
struct AllianceWarsSetAttackerContext;
struct AllianceWarsWarLogEntry;
struct AllianceWarsWarMapPreviewData;
struct FeatureUnlockedMessage;
struct TeamSelectionContext;
struct TotemBuffData;

ENUM(EAllianceWarsStatus, NONE = 0, EVALUATING = 1, AVAILABLE = 2, ERROR_MISSING_EVENT = 3,
     ERROR_PLAYER_NOT_IN_ALLIANCE = 4, ERROR_PLAYER_NOT_PARTICIPATING = 5, ERROR_UNDEFINED = 6);

// The wars between alliances: the state of the current war, and everything that the player does in it. Times are the
// server's, in milliseconds.
class AllianceWarsFacade : public Engine::Object, public Morvent::IDisposable {
 public:
  using Id = const std::string&;
  using Done = Engine::Callback<void()>;
  using Failed = Engine::Callback<void(const Client::ErrorResponse* error)>;  // null: no error, just no war
  using Event = std::shared_ptr<AllianceWarsEventData>;
  using Evaluated = Engine::Callback<void(const Event&)>;
  using Entries = std::vector<std::shared_ptr<AllianceWarsWarLogEntry>>;
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;
  using Teams = std::vector<std::shared_ptr<Team>>;

  AllianceWarsFacade(Engine::Ref<InventoryFacade> inventoryFacade, Engine::Ref<GameItemFacade> gameItemFacade,
                     Engine::Ref<AllianceFacade> allianceFacade, Engine::Ref<GlobalTimeFacade> timeFacade,
                     Engine::Ref<AllianceWarsServiceOnline> allianceWarsService,
                     Engine::Ref<AllianceWarsPusherService> pusherService,
                     Engine::Ref<QuibStateManager> quibStateManager, Engine::Ref<BattleFacade> battleFacade,
                     Engine::Ref<GameEnergyService> gameEnergyService, Engine::Ref<RewardsFacade> rewardsFacade,
                     Engine::Ref<BackButtonFacade> backButtonFacade, Engine::Ref<GadgetService> gadgetService);
  ~AllianceWarsFacade() override;
  void Dispose() override;

  // ---- The current war. Only one request runs at a time: calls during it share its response

  EAllianceWarsStatus EventStatus = EAllianceWarsStatus::NONE;  // of the last evaluation
  void Evaluate(Evaluated successCallback, Failed errorCallback, bool bypassCache);
  virtual void EvaluatePhaseChanged();                              // reloads the war: the server has a newer state
  virtual void SchedulePhaseRefresh() { _phaseRefresh.Request(); }  // the same, but once for several messages
  Engine::Event<const Event&, EAllianceWarsPhase> OnPhaseChangedEvent;
  Engine::Event<> OnEvaluateReturned, OnAllianceStateSuccess;
  Engine::Event<const Client::ErrorResponse*> OnAllianceRequestError;
  Engine::Event<> OnRefreshConnection;  // messages may have been lost, so the war must be reloaded

  virtual Event GetCurrentEventData() const { return _eventData; }  // null if there is none
  // Null before the preparation, or if there is no war.
  virtual std::shared_ptr<WarGroupStateInfo> GetWarGroupStateInfo() const;
  EAllianceWarsPhase GetWarPhase() const;
  bool IsEnlistmentPhase() const;
  bool IsPlayerAtWarOrCelebrating() const { return GetWarGroupStateInfo() != nullptr; }
  bool isAllianceEnlisted() const;
  int64_t GetCurrentPhaseEndTimestamp() const;  // -1: there is no end
  std::string GetCurrencyId() const;            // the item id of the war coins
  std::string GetPlayerAllianceId() const;

  // ---- Opening the war's screens

  bool IsFeatureAvailable() const;
  Engine::Event<> OnFeatureUnlockedEvent;
  void OpenScene(Done callback);      // `callback` runs instead if the alliance takes no part
  void GoToAllianceWarsHome();        // opens the screen of the current phase
  void OpenSeeMembersWindow() const;  // shows which members may fight
  std::vector<std::string> GetAptPlayerList() const;
  std::map<std::string, Client::EEligibilityStatus> GetPlayersEligibility() const;
  int32_t GetMinimumAptPlayersCount() const;
  bool HasMinimumAptPlayersInAlliance() const;

  // ---- The war's energy

  const std::string& WarEnergyId() const { return _warEnergyId; }  // "" if unknown
  std::shared_ptr<GIGameEnergy> WarEnergy() const;
  std::shared_ptr<PlayerItemGameEnergy> GetWarEnergyPlayerItem() const;  // null if the player has none

  // ---- The maps. An empty alliance id stands for the player's alliance

  Engine::Ref<WarMapStateInfo> GetMapData(Id allianceId) const;
  std::shared_ptr<WarMapConfig> GetWarMapConfig() const;
  bool IsCharacterDefending(Id nodeId, Id characterId) const;  // for the player
  using Preview = const AllianceWarsWarMapPreviewData*;
  Preview GetCurrentWarMapPreviewData() const;  // null: the player's alliance is too small
  int32_t GetCurrentMapPreviewIndex() const;    // -1: the player's alliance is too small
  static Preview TryGetNextMap(const std::vector<AllianceWarsWarMapPreviewData>& previews, int32_t currentMapIndex);
  using FlagLoaded = Engine::Callback<void(const Engine::Ref<Engine::Texture>& flag, Id sourceId)>;
  using PaletteLoaded = Engine::Callback<void(const Engine::Ref<AllianceFlagPaletteAsset>& palette, Id paletteId)>;
  // Keeps one flag loaded at a time: it is unloaded when the next one is requested.
  void GetAllianceFlagAndColors(const WarNodeStateInfo& node, FlagLoaded flagLoaded, PaletteLoaded paletteLoaded);
  void GetAllianceFlagAndColors(const PlayerItemAlliance& alliance, FlagLoaded flagLoaded, PaletteLoaded paletteLoaded);

  // ---- Preparing the war

  void Enlist(Done callback, Failed errorCallback);
  void UnlockNode(const WarNodeStateInfo& node);  // lets every member defend it
  void LockNode(const WarNodeStateInfo& node);    // only for the roles of the map's set-up
  void AssignToNode(Id nodeId, const Teams& defenders, Done successCallback);
  void ReorderToNode(Id nodeId, const std::map<int32_t, int32_t>& defendersOrder, Done successCallback);
  void RemoveNodeDefenders(Id nodeId, Id defenderId, Done onDefenderRemoved);
  void UpgradeAttackNodeBuff(Id buffId, int32_t contribution, Done successCallback, Failed errorCallback);
  Engine::Event<const std::string&> OnNodeAssignUpdateDelegate;  // a team was placed or removed
  virtual void UpdateAssignedNode(Id nodeId) { OnNodeAssignUpdateDelegate.Raise(nodeId); }
  virtual void SetViewingNode(WarNodeStateInfo& node, bool isViewing);  // also notifies the other members
  virtual void ResendLastNodeBusyState();                               // unless the player has left the node

  // ---- Attacking

  void StartNodeAttack(Id allianceId, Id nodeId);
  // Prepares the choice of a team against the node's next defenders. Null: the node has none.
  std::shared_ptr<AllianceWarsSetAttackerContext> SetupNodeAttack(const WarNodeStateInfo& node);
  void OnStartNodeAttackSuccess(const Client::TBattleParameters& parameters);  // also for a battle that is resumed
  const std::shared_ptr<AllianceWarsNodeStageInfo>& GetNodeAttackInfo() const { return _nodeAttackInfo; }
  Engine::Ref<WarNodeStateInfo> GetCurrentAttackedNode() const;  // null: the map is gone
  int32_t GetPreviousNumberOfDefeats() const;                    // of the attacked node, before the battle
  void LeaveBattleToAllianceWars() const;                        // shows the attacked node again
  bool IsAllianceWarsBattle() const;
  bool IsBattleWinner = false;                // set and read by the screens only
  std::optional<EWarZone> LastBattleWarZone;  // the zone of the player's last battle, until the map has shown it
  float GetBattleTimeoutInSeconds() const;

  std::shared_ptr<AllianceWarsTotemInfo> GetTotemInfo(const WarNodeStateInfo& node) const;
  std::vector<std::shared_ptr<TotemBuffData>> GetNodeDefenseBuffsTotemData(const WarNodeStateInfo& node) const;
  static Battle::CustomFloat GetAttackBuffsPowerBonusPercentage(const AllianceBuffCache& buffs);
  static Battle::CustomFloat GetDefenseBuffsPowerBonusPercentage(const WarNodeStateInfo& node);
  // A defender's remaining health from 0 to 1, with the health that the buffs add.
  static float GetCharacterCurrentPercentageHp(const GICharacterAttributeData& character,
                                               const std::vector<std::shared_ptr<TotemBuffData>>& defenseBuffs);

  // ---- Log, scores, rewards. Errors are shown before the callbacks are called

  virtual void UpdateWarLog() { _logRequest.Request(); }  // does nothing while nobody listens to the event below
  Engine::Event<const Entries&> OnWarLogUpdatedEvent;     // the newest page, newest line first
  void GetOlderWarLog(int64_t date, Engine::Callback<void(const Entries&)> callback);  // the lines before `date`
  void GetOverallScore(Engine::Callback<void(const std::shared_ptr<WarOverallScoreStateInfo>&)> callback);
  void GetInvasionResult(Engine::Callback<void(const std::shared_ptr<AllianceWarsInvasionResult>&)> callback,
                         int32_t invasionNumber, Id playerAllianceId);
  void GetPlayerMilestoneScore(Engine::Callback<void(int32_t)> callback, Done failed = {});  // 0 without a war
  void ClaimWarResultRewards(Engine::Callback<void(const Drops&)> successCallback, Failed errorCallback);
  void LoadRewardsInfo();
  bool AreRewardsLoaded() const;
  bool AreRewardsLoading() const;
  bool HaveRewardsFailed() const;
  std::shared_ptr<RewardInfoList> GetRewardInfoFromHash(Id hash) const;  // null if not loaded yet
  Engine::Event<>& OnRewardsLoaded();

 protected:
  AllianceWarsFacade();

 private:
  struct WaitingCaller {
    Evaluated Success;
    Failed Failure;
  };
  void ReadLog();
  bool IsOutOfWar() const;
  void RequestWar();
  void ApplyEvaluation(const Event& event);
  void ApplyWarState(const Event& event, const Client::TAllianceWarStateEntry* state, int64_t serverTime);
  void HandleNoWar();
  void HandleFailure(const Client::ErrorResponse& error);
  bool HasAllianceChangedSinceRequest() const { return _requestedAllianceId != GetPlayerAllianceId(); }
  void ApplyWar(const Event& event);
  void Refuse(EAllianceWarsStatus status, const Client::ErrorResponse* error);
  void NotifyWaitingCallers(const Engine::Callback<void(const WaitingCaller&)>& notify);
  void ForgetWar();
  void WaitForPhaseEnd(const AllianceWarsEventData& event);
  void UnblockCharacters() const;
  void UpdateWarEnergy(const std::string& energyId);
  void HandleMessage(const AllianceWarsMessage& message);
  void HandleAlliance(EAllianceChangeType change);
  void HandleFeature(const FeatureUnlockedMessage& message);
  void HandleScreen(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context);

  std::string WarGroupId() const;  // "" if there is none
  void UpdateNode(Id allianceId, Id nodeId, const Client::TWarNodeState& state, int64_t serverTime);
  Engine::Callback<void(const Client::TWarNodeState&, int64_t)> MakeOwnNodeUpdate(Id nodeId, Done then);
  FailureListener MakeReloadAfterFailure(Failed failed);
  void SetMinimumRole(const WarNodeStateInfo& node, ERoleInAlliance role);
  void UnloadFlag();

  bool HandleTeam(const std::shared_ptr<Team>& team, TeamSelectionContext& context);
  bool HasSameDefenders(const AllianceWarsSetAttackerContext& context) const;
  void EndAttack(const std::shared_ptr<Battle::BattleInstance>& battle, int32_t stars, bool hasWon, bool isSurrender,
                 RewardsListener finished);

  Engine::Ref<InventoryFacade> _inventoryFacade;
  Engine::Ref<GameItemFacade> _gameItemFacade;
  Engine::Ref<AllianceFacade> _allianceFacade;
  Engine::Ref<GlobalTimeFacade> _timeFacade;
  Engine::Ref<AllianceWarsServiceOnline> _allianceWarsService;
  Engine::Ref<AllianceWarsPusherService> _pusherService;
  Engine::Ref<QuibStateManager> _quibStateManager;
  Engine::Ref<BattleFacade> _battleFacade;
  Engine::Ref<GameEnergyService> _gameEnergyService;
  Engine::Ref<BackButtonFacade> _backButtonFacade;
  Engine::Ref<GadgetService> _gadgetService;

  // A request is running while `_requestedAllianceId` is set. Every outcome must call `NotifyWaitingCallers`, or there
  // would never be another request.
  std::string _requestedAllianceId;            // the alliance whose war is being requested
  std::vector<WaitingCaller> _waitingCallers;  // the callers that wait for the response
  bool _isOutdated = false;                    // an update has arrived during the request: its response may lack it
  Event _eventData;
  std::string _eventAllianceId;  // the alliance whose war `_eventData` is
  ServerAlarm _phaseEnd;
  // Limits the requests: many messages may arrive at once, and a member can send any number.
  ThrottledCall _phaseRefresh{2, Engine::Bind<&AllianceWarsFacade::EvaluatePhaseChanged>(this)};
  ThrottledCall _logRequest{2, Engine::Bind<&AllianceWarsFacade::ReadLog>(this)};
  std::string _warEnergyId;
  Engine::Ref<WarNodeStateInfo> _viewedNode;                   // the node whose teams the player has opened last
  std::shared_ptr<AllianceWarsNodeStageInfo> _nodeAttackInfo;  // the attack that is prepared or fought
  Engine::Owned<AllianceWarsWarLog> _warLog;
  Engine::Owned<AllianceWarsRewardsLoader> _rewardsLoader;
  std::shared_ptr<WarOverallScoreStateInfo> _overallScore;
  AssetHandleRef _flagTextureHandle, _flagPaletteHandle;
};

}  // namespace Quib
