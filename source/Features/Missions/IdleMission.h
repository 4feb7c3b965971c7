#pragma once

#include <span>

#include "engine/core/Callback.h"
#include "source/Features/Missions/MissionsHelper.h"
#include "source/Features/Missions/Prediction/IdleMissionProgress.h"
#include "source/Features/Missions/TierConfig.h"
#include "source/Game/Inventory/UndoableCommandInvoker.h"
#include "source/Game/Services/CallListeners.h"

namespace Quib {

namespace Client {
struct TIdleMissionConfig;
struct TIdleMissionPlayerSlot;
struct TIdleMissionPlayerState;
struct TMissionsEvaluateResponse;
struct TMissionsPossibleRewards;
template <class K, class V>
class SortedMap;
}  // namespace Client
class CharacterDataInfo;
class GICharacterAttributeData;
class GIModel;
class MissionsService;
class TimedExecution;

// The part of the mission that the player's actions change before the server has responded. A copy of it is used to
// undo them.
struct IdleMissionState : Prediction::IdleMissionProgress {
  std::array<std::shared_ptr<GICharacterAttributeData>, MAX_SLOT_COUNT> Characters;  // null: an empty place
  std::map<int32_t, std::string> AssignedToonsIds;                                   // by place, from 1 on
  std::map<int32_t, std::map<std::string, PossibleReward>> PossibleRewards;          // by tier and item
};

// The event in which characters collect rewards while they sit in their places. It has a single object, which the
// server's responses update. Times are the server's, in milliseconds.
class IdleMission : public Engine::Object {
 public:
  using Characters = decltype(IdleMissionState::Characters);
  using Drops = GIItemDropEntity::List;

  // Sends the player's actions through the service.
  IdleMission(const Client::TMissionsEvaluateResponse& response, MissionsService& service);
  void Update(const Client::TMissionsEvaluateResponse& response);

  // ---- The event

  std::string EventId;
  std::string EventKey;  // identifies the player's run of the event
  int64_t EventStartTimestamp = 0, EventDuration = 0;
  int64_t EventResetTime = 0;  // the interval at which the event restarts; below 1: never
  int64_t TimeVault = 0;       // how long the vault takes to fill
  std::string FallbackItemId;  // what a character brings when nothing else has dropped
  Quib::TierConfig TierConfig;
  int64_t GetEventRemainingTime() const;  // below 0: it is over
  int32_t GetResetMultiplier() const;

  int64_t QuickClaimTimeWindow = 0;  // the time whose rewards one quick claim brings
  MissionsHelper::CostCurve QuickCollectCostCurve;

  // ---- The places

  std::map<int32_t, int32_t> SlotsUnlockCurve;  // number of places, and the player's level that opens them
  int32_t AvailableSlots = 0;                   // places that are open to the player
  int32_t PreviousSlots = 0;                    // the count before the last HasNewSlots
  virtual bool HasNewSlots();                   // since the last call
  static std::shared_ptr<GIItemDropEntity> GetSlotItemDrop();  // shows a new place among the gifts of a new level

  // Whether any character is on the mission.
  virtual bool HasCharacterSelected() { return !AssignedToonsIds().empty(); }
  const std::map<int32_t, std::string>& AssignedToonsIds() const { return _state.AssignedToonsIds; }
  const Characters& GetCharacters() const { return _state.Characters; }
  std::shared_ptr<GICharacterAttributeData> GetCharacterAtIndex(uint32_t index) const;  // from 0 on
  uint32_t GetSelectedCharactersCount() const;

  // ---- What the characters bring

  int64_t LastInteractionTimestamp() const { return _state.LastInteractionTimestamp; }
  int32_t QuickClaimCount() const { return _state.QuickClaimCount; }
  // Replaces the list with what the tier can bring: first the items that the player's own tier has, too.
  void GetPossibleRewardsForTierNonAlloc(int32_t tier, PossibleReward::List& rewards) const;

  // ---- The player's actions. They take effect at once, and are undone if the server refuses them

  // Receives the rewards. It may be called later, if a request has to be sent first.
  using Shown = Engine::Callback<void(const Drops&)>;
  void Claim(Shown shown);       // empties the vault
  void QuickClaim(Shown shown);  // pays for the rewards of QuickClaimTimeWindow
  // Takes characters by place, and closes gaps. Empties the vault first if there is something in it.
  void AssignToons(std::span<const std::shared_ptr<GICharacterAttributeData>> characters, Shown shown = {});

  // ---- Requests to the server

  bool HasUpdatedSeed = false;  // whether the game can predict the next claim; without a seed none is sent
  bool IsDirty() const { return _isDirty; }
  virtual void MarkAsDirty();  // a request is sent before the player's next action
  virtual void Evaluate(Engine::Callback<void()> evaluated);

  // The characters in the places have changed; the drops are what the vault held until then. Also raised when the
  // server has refused a change, or reports one. To react only to the player's own choice, use the callback of
  // AssignToons.
  Engine::Event<const Characters&, const Drops&> OnToonsAssignedCallback;
  Engine::Event<> OnVaultRefresh;
  Engine::Event<> OnQuickClaimRefresh;
  Engine::Event<> OnMissionUpdated;  // the mission has been evaluated
  Engine::Event<> OnSeedUpdated;
  Engine::Event<> OnDirtyEvent;

 protected:
  IdleMission() = default;

 private:
  using PlayerSlots = Client::SortedMap<int32_t, Client::TIdleMissionPlayerSlot>;
  using RewardsOfSlots = Client::SortedMap<int32_t, Client::TMissionsPossibleRewards>;
  using RewardsByTier = Client::SortedMap<int32_t, RewardsOfSlots>;
  using Command = UndoableCommandInvoker::Command;

  // IdleMission.cpp
  void ReadConfig(const Client::TIdleMissionConfig& config);
  // If `rewards` is null, they haven't changed.
  void ReadPlayer(const PlayerSlots& slots, const RewardsByTier* rewards, int64_t seed);
  void ReadSlots(const PlayerSlots& slots);
  void ReadRewards(const RewardsByTier& rewards, const PlayerSlots& slots);
  void ReadDrawnRewards(const RewardsOfSlots& rewards, const PlayerSlots& slots);
  void AddPossibleReward(int32_t tier, const GIModel& item, const std::string& groupId, TierConfig::Range range);
  void MarkPreviews();
  void StartClaimTimer();
  int32_t CountOpenSlots() const;

  // IdleMissionActions.cpp
  bool RefreshesFirst(bool isNeeded, Engine::Callback<void()> action);
  Drops EmptyVault(int64_t time);
  Command ApplyPredicted(const IdleMissionState& before, const Drops& drops,
                         const GIQuantifiedGameItemReference& price = {});
  void Restore(const IdleMissionState& before);
  Engine::Callback<void()> Undo(const Command& command);
  template <class TR>
  ResponseListener<TR> Confirm(const Command& command);
  void PredictPossibleRewards();
  void AddRewardsOf(const CharacterDataInfo& character, int32_t tier);

  IdleMissionState _state;
  std::map<std::string, int32_t> _eventMinimumDropsPerReward;  // the same in each place
  int64_t _seed = 0;                                           // of the next claim
  bool _isDirty = false;
  UndoableCommandInvoker _unconfirmed;
  Command _lastCommand;
  Engine::Ref<MissionsService> _service;
  std::shared_ptr<TimedExecution> _timer;
};

}  // namespace Quib
