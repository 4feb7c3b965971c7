#pragma once

#include <optional>
#include <set>

#include "source/Common/Util/Held.h"
#include "source/Common/Util/PendingCalls.h"
#include "source/Features/Tower/EnduranceTowerEvaluation.h"
#include "source/Features/Tower/EnduranceTowerService.h"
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

// The open towers, and how the player stands in them: his place, who is hurt, and the stash that fills. While a state is
// read anew, the last one goes on being shown.
class EnduranceTowerFacade : public Engine::Object {
 public:
  using Id = const std::string&;
  using Drops = EnduranceTowerService::Drops;
  using State = EnduranceTowerService::State;              // null: not known yet
  using Event = std::shared_ptr<EnduranceTowerEventInfo>;  // null: there is none

  EnduranceTowerFacade(Engine::Ref<EnduranceTowerService> enduranceTowerService,
                       Engine::Ref<GlobalTimeFacade> globalTimeFacade, Engine::Ref<InventoryFacade> inventoryFacade,
                       Engine::Ref<StoreFacade> storeFacade);
  ~EnduranceTowerFacade() override;

  // ---- Which are open. Who asks before that is known has the server asked

  Engine::Event<> OnEnduranceTowerCacheEvaluationUpdated;
  void RequestRefreshEvaluate() { RefreshEvaluate(false); }
  virtual std::vector<Event> GetSortedActiveEventInfos();
  Event GetMainEnduranceTowerEvent();  // that matters most
  bool HasMultipleEventsActive() { return GetSortedActiveEventInfos().size() > 1; }
  Event GetEnduranceTowerEvent(Id eventId);
  const EnduranceTowerPlayerEventInfo* GetActiveEvent(Id eventId);  // null: the event isn't open
  bool StartEventTimer(Id eventId, ServerCountdown& clock);         // until its end; false: it isn't open
  std::shared_ptr<StoreProductViewData> GetStoreOfferForFloor(Id eventId, Id floorId) const;  // null: none

  // ---- The one that the player has chosen

  void SelectEnduranceTower(const Event& event);  // opens its screen
  void SetCurrentEnduranceTowerEventInfo(const Event& event) { _currentEvent = event; }
  const Event& GetCurrentEventInfo() const { return _currentEvent; }
  State GetCurrentEventState();

  // ---- How he stands

  Engine::Event<> OnEnduranceTowerStatesUpdated;
  State GetState(Id eventId);  // an outdated one is read anew
  State GetCachedState(Id eventId) const;
  void GetNewestState(Id eventId, Engine::Callback<void(const State&)> known);  // null: the state can't be had
  // Tells it in the next frame and whenever it changes, as long as somebody holds the result.
  [[nodiscard]] Held FollowState(Id eventId, Engine::Callback<void(const State&)> tell);
  void SetStateCacheOutdated(Id eventId);
  struct StashProgress {
    float Normalized = 1, Step = 1;  // from one stash to the next; what a stage is of it
  };
  StashProgress GetStashProgress(Id eventId) const;

  // ---- Health

  struct HealthBarState {
    float MaxHp = 0;
    int32_t CurrentPercentageHp = 100;
    bool IsAlive = true;
  };
  HealthBarState GetHealthBarState(bool isDefender, const GICharacterAttributeData& character);
  const EnduranceTowerCharacterState* GetCharacterStateForCurrentEvent(
      bool isDefender, const GICharacterAttributeData& character);  // null: the fighter is unhurt
  bool AreAllCharactersAtFullHealth(const Team& team);
  bool IsSomeCharacterDead(const Team& team);  // also while nothing is known

  // ---- Reviving

  Engine::Event<> OnHealStarted, OnHealFailed;
  std::optional<GIQuantifiedGameItemReference> GetHealItem(const GICharacterAttributeData& character);  // its price
  bool CheckCanBuy(const GIQuantifiedGameItemReference& price) const;
  void RequestHeal(const GICharacterAttributeData& character, const GIQuantifiedGameItemReference& price);
  bool IsBeingHealed(const std::string& characterId) const { return _healCalls.IsPending(characterId); }
  bool IsSomeCharacterBeingHealed() const { return _healCalls.IsAnyPending(); }

  // ---- The stash

  // What the stash held; no drops after a failure. Whoever shows them calls `finish` then: the tower goes on.
  Engine::Event<const Drops&, const Engine::Callback<void()>& /*finish*/> OnClaimStashResponse;
  void RequestClaimStash(Id eventId, Id stageId);
  // Whether the first rewards of a floor have yet to be shown.
  bool IsEventToShowInitialReward(Id eventId) const { return _eventsToShowInitialRewards.contains(eventId); }
  void RemoveEventToShowInitialReward(Id eventId) { _eventsToShowInitialRewards.erase(eventId); }
  void CheckIfCurrentEventAppliesToInitialReward();  // the player has won a battle

  void ForceInDevelopmentError() { _enduranceTowerService->ForceInDevelopmentError(); }

  // Where an item is to be had.
  Engine::Owned<Quib::ResourceSearchEnduranceTower> ResourceSearchEnduranceTower;

 protected:
  EnduranceTowerFacade();

 private:
  void RefreshEvaluate(bool sendConfig);
  void Update(const EnduranceTowerEvaluation& evaluation);
  void AwaitNextEnd();
  void HandleEnd();
  void TakeState(Id eventId, const State& state);
  void FindPlace(Id eventId, EnduranceTowerState& state) const;
  void TellWaiting(Id eventId, const State& state);
  void TakeHeal(const EnduranceTowerHeal& heal);
  std::shared_ptr<EnduranceTowerInfo> FindTower(const EnduranceTowerState& state) const;
  std::shared_ptr<EnduranceTowerStageInfo> FindLastStage(const EnduranceTowerState& state) const;  // of his floor

  Engine::Ref<EnduranceTowerService> _enduranceTowerService;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
  Engine::Ref<InventoryFacade> _inventoryFacade;
  Engine::Ref<StoreFacade> _storeFacade;
  std::optional<EnduranceTowerEvaluation> _evaluation;
  std::vector<Event> _sortedActiveEvents;
  Event _currentEvent;
  std::map<std::string, State> _states;                                               // by event
  std::map<std::string, std::vector<Engine::Callback<void(const State&)>>> _waiting;  // for the newest, by event
  std::shared_ptr<TimedExecution> _nextEvaluation;
  ServerAlarm _nextEnd;                                 // of an event
  PendingCalls _evaluateCall, _stateCalls, _healCalls;  // by event; by character
  std::set<std::string> _eventsToShowInitialRewards;
};

}  // namespace Quib
