#pragma once

#include <optional>
#include <set>

#include "source/Common/Util/PendingCalls.h"
#include "source/Common/Util/SharedGuard.h"
#include "source/Features/Tower/EnduranceTowerEvaluation.h"
#include "source/Features/Tower/EnduranceTowerService.h"
#include "source/Game/Services/RequestSchedule.h"
#include "source/Game/Services/ServerAlarm.h"

namespace Quib {

class EnduranceTowerStageInfo;
class GICharacterAttributeData;
class GlobalTimeFacade;
class InventoryFacade;
class ResourceSearchEnduranceTower;
class ServerCountdown;
class StoreFacade;
class StoreProductViewData;
class Team;
class TimedExecution;
struct EnduranceTowerCharacterState;
struct HealthBarState;

// The open towers, and the player's progress in each: the current stage, the characters' health, and the stash. While a
// state is being loaded again, the last one is shown.
class EnduranceTowerFacade : public Engine::Object {
 public:
  using Id = const std::string&;
  using Drops = EnduranceTowerService::Drops;
  using State = EnduranceTowerService::State;              // null if not known yet
  using Event = std::shared_ptr<EnduranceTowerEventInfo>;  // null if there is none

  EnduranceTowerFacade(Engine::Ref<EnduranceTowerService> enduranceTowerService,
                       Engine::Ref<GlobalTimeFacade> globalTimeFacade, Engine::Ref<InventoryFacade> inventoryFacade,
                       Engine::Ref<StoreFacade> storeFacade);
  ~EnduranceTowerFacade() override;

  // ---- Open towers. If they aren't known yet, these functions request them

  Engine::Event<> OnEnduranceTowerCacheEvaluationUpdated;
  void RequestRefreshEvaluate() { RefreshEvaluate(false); }
  virtual std::vector<Event> GetSortedActiveEventInfos();
  Event GetMainEnduranceTowerEvent();  // the most important one
  bool HasMultipleEventsActive() { return GetSortedActiveEventInfos().size() > 1; }
  Event GetEnduranceTowerEvent(Id eventId);
  const EnduranceTowerPlayerEventInfo* GetActiveEvent(Id eventId);  // null: the event isn't open
  // Counts down to the event's end. Returns false if the event isn't open. Call it again at the end, because the event
  // may go on for longer.
  bool StartEventTimer(Id eventId, ServerCountdown& clock);
  std::shared_ptr<StoreProductViewData> GetStoreOfferForFloor(Id eventId, Id floorId) const;  // null if there is none

  // ---- The tower that the player has chosen

  void SelectEnduranceTower(const Event& event);  // opens its screen
  void SetCurrentEnduranceTowerEventInfo(const Event& event) { _currentEvent = event; }
  const Event& GetCurrentEventInfo() const { return _currentEvent; }
  State GetCurrentEventState();

  // ---- The player's state in a tower

  Engine::Event<> OnEnduranceTowerStatesUpdated;
  State GetState(Id eventId);  // also requests a new one if it is outdated
  State GetCachedState(Id eventId) const;
  // `callback` gets null if the state can't be loaded.
  void GetNewestState(Id eventId, Engine::Callback<void(const State&)> callback);
  // Loads the state in the next frame and after each change, and passes it to `callback`, as long as the result is
  // held.
  [[nodiscard]] SharedGuard FollowState(Id eventId, Engine::Callback<void(const State&)> callback);
  void SetStateCacheOutdated(Id eventId);
  struct StashProgress {
    // Normalized: the progress to the next stash, from 0 to 1. Step: the part of it that a stage adds.
    float Normalized = 1, Step = 1;
  };
  StashProgress GetStashProgress(Id eventId) const;

  // ---- Health

  HealthBarState GetHealthBarState(bool isDefender, const GICharacterAttributeData& character);
  const EnduranceTowerCharacterState* GetCharacterStateForCurrentEvent(
      bool isDefender, const GICharacterAttributeData& character);  // null: the fighter has full health
  bool AreAllCharactersAtFullHealth(const Team& team);
  bool IsSomeCharacterDead(const Team& team);  // true also if the state isn't known

  // ---- Reviving

  Engine::Event<> OnHealingChanged;  // healing has begun or failed; a success brings a new state
  // The price of healing.
  std::optional<GIQuantifiedGameItemReference> GetHealItem(const GICharacterAttributeData& character);
  bool CheckCanBuy(const GIQuantifiedGameItemReference& price) const;
  void RequestHeal(const GICharacterAttributeData& character, const GIQuantifiedGameItemReference& price);
  bool IsBeingHealed(const std::string& characterId) const { return _healCalls.IsPending(characterId); }
  bool IsSomeCharacterBeingHealed() const { return _healCalls.IsAnyPending(); }

  // ---- The stash

  // Raised with the content of the stash. The listener calls `finish` when the player has seen it, and then the tower
  // continues. After a failure `finish` is empty, and there are drops only if the server has given them anyway.
  Engine::Event<const Drops&, const Engine::Callback<void()>& /*finish*/> OnClaimStashResponse;
  void RequestClaimStash(Id eventId, Id stageId);
  // Whether the player has yet to see the first rewards of a new floor.
  bool IsEventToShowInitialReward(Id eventId) const { return _eventsToShowInitialRewards.contains(eventId); }
  void RemoveEventToShowInitialReward(Id eventId) { _eventsToShowInitialRewards.erase(eventId); }
  void CheckIfCurrentEventAppliesToInitialReward();  // called after a won battle

  void ForceInDevelopmentError() { _enduranceTowerService->ForceInDevelopmentError(); }

  // Finds the towers in which an item can be won.
  Engine::Owned<Quib::ResourceSearchEnduranceTower> ResourceSearchEnduranceTower;

 protected:
  EnduranceTowerFacade();

 private:
  void RefreshEvaluate(bool sendConfig);
  void Update(const EnduranceTowerEvaluation& evaluation);
  void AwaitNextEnd();
  void HandleEnd();
  void ApplyState(Id eventId, const State& state);
  void FindPlace(Id eventId, EnduranceTowerState& state) const;
  void CallWaitingCallbacks(Id eventId, const State& state);
  void ApplyHeal(const EnduranceTowerHeal& heal);
  std::shared_ptr<EnduranceTowerInfo> FindTower(const EnduranceTowerState& state) const;
  // Null if the player isn't on the last stage of a floor.
  std::shared_ptr<EnduranceTowerStageInfo> FindLastStage(const EnduranceTowerState& state) const;

  Engine::Ref<EnduranceTowerService> _enduranceTowerService;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
  Engine::Ref<InventoryFacade> _inventoryFacade;
  Engine::Ref<StoreFacade> _storeFacade;
  std::optional<EnduranceTowerEvaluation> _evaluation;
  std::vector<Event> _sortedActiveEvents;
  Event _currentEvent;
  std::map<std::string, State> _states;  // by event
  // Callbacks of GetNewestState, by event.
  std::map<std::string, std::vector<Engine::Callback<void(const State&)>>> _waiting;
  std::shared_ptr<TimedExecution> _nextEvaluation;
  ServerAlarm _nextEnd;  // when the next event ends
  RequestSchedule _endRequests;
  PendingCalls _evaluateCall, _stateCalls, _healCalls;  // states by event, heals by character
  std::set<std::string> _eventsToShowInitialRewards;
};

}  // namespace Quib
