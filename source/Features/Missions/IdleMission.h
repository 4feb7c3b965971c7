#pragma once

#include <span>

#include "engine/core/Callback.h"
#include "source/Features/Missions/MissionsHelper.h"
#include "source/Features/Missions/Prediction/IdleMissionProgress.h"
#include "source/Features/Missions/TierConfig.h"
#include "source/Game/Inventory/UndoableCommandInvoker.h"
#include "source/Game/Services/CallRules.h"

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

// All of the mission that the player's own doing changes before the server has answered: a copy of it is the way back.
struct IdleMissionState : Prediction::IdleMissionProgress {
  std::array<std::shared_ptr<GICharacterAttributeData>, MAX_SLOT_COUNT> Characters;  // null: an empty place
  std::map<int32_t, std::string> AssignedToonsIds;                                   // by place, from 1 on
  std::map<int32_t, std::map<std::string, PossibleReward>> PossibleRewards;          // by tier and item
};

// The event in which characters collect rewards while they sit in their places. There is one, which each answer of the
// server brings up to date. Times are the server's, in milliseconds.
class IdleMission : public Engine::Object {
 public:
  using Characters = decltype(IdleMissionState::Characters);
  using Drops = GIItemDropEntity::List;

  // Sends the player's wishes through the service.
  IdleMission(const Client::TMissionsEvaluateResponse& answer, MissionsService& service);
  void Update(const Client::TMissionsEvaluateResponse& answer);

  // ---- The event

  std::string EventId;
  std::string EventKey;  // of the player's run of it
  int64_t EventStartTimestamp = 0, EventDuration = 0;
  int64_t EventResetTime = 0;  // after which it begins anew; below 1: never
  int64_t TimeVault = 0;       // until the vault is full
  std::string FallbackItemId;  // what a character brings if he brings nothing else
  Quib::TierConfig TierConfig;
  int64_t GetEventRemainingTime() const;  // below 0: it is over
  int32_t GetResetMultiplier() const;

  int64_t QuickClaimTimeWindow = 0;  // what one quick claim is worth
  MissionsHelper::CostCurve QuickCollectCostCurve;

  // ---- The places

  std::map<int32_t, int32_t> SlotsUnlockCurve;  // number of places, and the player's level that opens them
  int32_t AvailableSlots = 0;                   // places that are open to him
  int32_t PreviousSlots = 0;                    // that were, before HasNewSlots found new ones
  virtual bool HasNewSlots();                   // since the last question
  static std::shared_ptr<GIItemDropEntity> GetSlotItemDrop();  // shows a new place among the gifts of a new level

  virtual bool HasCharacterSelected() { return !AssignedToonsIds().empty(); }  // somebody is on it
  const std::map<int32_t, std::string>& AssignedToonsIds() const { return _state.AssignedToonsIds; }
  const Characters& GetCharacters() const { return _state.Characters; }
  std::shared_ptr<GICharacterAttributeData> GetCharacterAtIndex(uint32_t index) const;  // from 0 on
  uint32_t GetSelectedCharactersCount() const;

  // ---- What they bring

  int64_t LastInteractionTimestamp() const { return _state.LastInteractionTimestamp; }
  int32_t QuickClaimCount() const { return _state.QuickClaimCount; }
  // Puts into the list what the tier can bring: first what the player's own tier has, too.
  void GetPossibleRewardsForTierNonAlloc(int32_t tier, PossibleReward::List& rewards) const;

  // ---- What the player does. It counts at once, and is undone if the server refuses it

  using Shown = Engine::Callback<void(const Drops&)>;  // hears what is his already, once it is: perhaps not at once
  void Claim(Shown shown);                             // empties the vault
  void QuickClaim(Shown shown);                        // pays for what a full vault would hold
  // By place; gaps are closed. Empties the vault first if there is something in it.
  void AssignToons(std::span<const std::shared_ptr<GICharacterAttributeData>> characters, Shown shown = {});

  // ---- Asking the server

  bool HasUpdatedSeed = false;  // the game knows what the next claim will bring: without it none goes out
  bool IsDirty() const { return _isDirty; }
  virtual void MarkAsDirty();  // his next wish asks the server first
  virtual void Evaluate(Engine::Callback<void()> evaluated);

  // Others sit in the places, with what the vault has held until then. Also raised when the server has refused a change, or
  // tells of one: what shall follow only his own choice is the callback of AssignToons.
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
  void ReadPlayer(const PlayerSlots& slots, const RewardsByTier* rewards, int64_t seed);  // null: they are as before
  void ReadSlots(const PlayerSlots& slots);
  void ReadRewards(const RewardsByTier& rewards, const PlayerSlots& slots);
  void ReadDrawnRewards(const RewardsOfSlots& rewards, const PlayerSlots& slots);
  void AddPossibleReward(int32_t tier, const GIModel& item, const std::string& groupId, TierConfig::Range range);
  void MarkPreviews();
  void StartClaimTimer();
  int32_t CountOpenSlots() const;

  // IdleMissionDeeds.cpp
  bool AsksFirst(bool isNeeded, Engine::Callback<void()> wish);
  Drops EmptyVault(int64_t time);
  Command Book(const IdleMissionState& before, const Drops& drops, const GIQuantifiedGameItemReference& price = {});
  void Restore(const IdleMissionState& before);
  Engine::Callback<void()> Undo(const Command& command);
  template <class TR>
  AnswerListener<TR> Confirm(const Command& command);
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
