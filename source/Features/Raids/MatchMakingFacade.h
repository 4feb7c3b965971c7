#pragma once

#include "source/Features/BattleModes/BattleFacade.h"
#include "source/Features/BattleModes/IStageInfo.h"

namespace Quib {

namespace Client {
struct ErrorResponse;
}
class GlobalTimeFacade;
class IRevengeService;
class InventoryService;
class MatchmakingEntry;
class MatchmakingServiceOnline;
class QueueService;
struct BankStolenCrateEntryResult;
struct EndRaidResult;
struct GISlotRule;
struct MatchmakingSearchResult;
enum class BankSlotStatus : int32_t;

ENUM(EMatchmakingStatus, Idle = 0, Search = 1, Raid = 2, Revenge = 3);

// Finds players whose crates may be raided, and fights those battles: raids, and revenges for the player's own crates.
class MatchMakingFacade : public Engine::Object {
 public:
  using Ids = std::vector<std::string>;
  using Result = std::shared_ptr<MatchmakingSearchResult>;
  using Target = std::shared_ptr<MatchmakingEntry>;

  MatchMakingFacade(Engine::Ref<MatchmakingServiceOnline> matchmakingService,
                    Engine::Ref<GlobalTimeFacade> globalTimeFacade, Engine::Ref<InventoryService> inventoryService,
                    Engine::Ref<IRevengeService> revengeService, Engine::Ref<QueueService> queueService,
                    Engine::Ref<BattleFacade> battleFacade, Engine::Ref<EndMatchSystem> endMatchSystem,
                    Engine::Ref<TeamSelectionFacade> teamSelectionFacade);

  // ---- The opponents whom the player may raid

  void SearchMatch();                                    // repeats the last result until it expires
  void RefreshMatches();                                 // looks for other opponents
  void ResetSearchState();                               // the next search sends a request
  Engine::Event<const Result&> MatchmakingTargetUpdate;  // none: the search has failed
  EMatchmakingStatus Status() const { return _status; }
  bool CheckPlayerHasCrateRequirements(const std::vector<GISlotRule>& slotRules,
                                       const Ids& excludeCharacters = {}) const;

  // ---- The battle, once there is a team

  Target SelectedRaidTarget;
  void StartRaidAttack(const Team& team);
  void StartRevenge(const Team& team);
  bool IsReturningFromRevenge = false;  // until the screen at home has reacted to it
  void ResetRevengeState();

  void GetBankStolenCrateEntry(BankSlotStatus bankSlotStatus, const std::string& playerId, const std::string& bankId,
                               Engine::Callback<void(const BankStolenCrateEntryResult& result)> callback,
                               Engine::Callback<void()> failed) const;

 private:
  void OnUpdateMatches(const Result& result);
  void RemoveTarget();
  void StartBattle(const Client::TBattleParameters& parameters, EMatchmakingStatus status);
  void HandleStartError(const Client::ErrorResponse& error);
  void RaidEnd(const std::shared_ptr<Battle::BattleInstance>& battle, int32_t stars, bool hasWon, bool isSurrender,
               RewardsListener finished);
  void OnEndRaidSuccess(const EndRaidResult& result, const RewardsListener& finished);
  void RaidEndError(const Client::ErrorResponse& error);

  EMatchmakingStatus _status = EMatchmakingStatus::Idle;
  Result _cachedSearchResult;  // null: the next search sends a request
  Engine::Ref<MatchmakingServiceOnline> _matchmakingService;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
  Engine::Ref<InventoryService> _inventoryService;
  Engine::Ref<IRevengeService> _revengeService;
  Engine::Ref<QueueService> _queueService;
  Engine::Ref<BattleFacade> _battleFacade;
  Engine::Ref<EndMatchSystem> _endMatchSystem;
  Engine::Ref<TeamSelectionFacade> _teamSelectionFacade;
};

}  // namespace Quib
