#include "source/Features/Tower/EnduranceTowerFacade.h"

#include <algorithm>

#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Common/Util/LatestResponse.h"
#include "source/Common/Util/TimedExecution.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Features/Teams/FighterHealth.h"
#include "source/Features/Teams/Team.h"
#include "source/Features/Tower/EnduranceTowerInfo.h"
#include "source/Features/Tower/EnduranceTowerState.h"
#include "source/Features/Tower/ResourceSearchEnduranceTower.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItem.h"
#include "source/Game/Inventory/LevelUpMessage.h"
#include "source/Game/Inventory/LostResponses.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"
#include "source/Game/Services/ServerCountdown.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

static const InitializeInventoryFacade::Entry<EnduranceTowerFacade> _entry(51);
static constexpr float _evaluationSeconds = 300;

EnduranceTowerFacade::EnduranceTowerFacade() : _nextEnd({}) {}
EnduranceTowerFacade::EnduranceTowerFacade(Engine::Ref<EnduranceTowerService> enduranceTowerService,
                                           Engine::Ref<GlobalTimeFacade> globalTimeFacade,
                                           Engine::Ref<InventoryFacade> inventoryFacade,
                                           Engine::Ref<StoreFacade> storeFacade)
    : _enduranceTowerService(std::move(enduranceTowerService)),
      _globalTimeFacade(std::move(globalTimeFacade)),
      _inventoryFacade(std::move(inventoryFacade)),
      _storeFacade(std::move(storeFacade)),
      _nextEnd(Engine::Bind<&EnduranceTowerFacade::HandleEnd>(this)) {
  const auto refresh = Engine::Bind<&EnduranceTowerFacade::RequestRefreshEvaluate>(this);
  _nextEvaluation = TimedExecution::StartNew(TimedExecution::Callback(refresh), _evaluationSeconds);
  Morvent::MessageRouter::AddListener<LevelUpMessage>(
      Engine::Bind(this, [this](const LevelUpMessage&) { RequestRefreshEvaluate(); }));
  ResourceSearchEnduranceTower = Engine::MakeOwned<Quib::ResourceSearchEnduranceTower>(*this);
}
EnduranceTowerFacade::~EnduranceTowerFacade() { TimedExecution::Clear(_nextEvaluation); }

// ---- Open towers

void EnduranceTowerFacade::RefreshEvaluate(bool sendConfig) {
  _nextEvaluation->Restart();
  const auto mark = _evaluateCall.Begin();
  if (!mark) return;
  auto handleEvaluation = [this, mark](const EnduranceTowerEvaluation& evaluation) {
    mark.Release();
    _endRequests.HandleRequest(_globalTimeFacade->ServerTime());
    _endRequests.HandleResponse();
    Update(evaluation);
  };
  auto handleFailure = [this, mark] {
    mark.Release();
    _endRequests.HandleFailure(_globalTimeFacade->ServerTime());
    if (_evaluation) AwaitNextEnd();
  };
  // After a failure that the player has seen, further failures of automatic requests aren't shown.
  _enduranceTowerService->Evaluate(sendConfig || !_evaluation, !sendConfig && _endRequests.HasFailed(),
                                   Engine::Bind(this, handleEvaluation), Engine::Bind(this, handleFailure));
}

static bool HaveSameEvents(const EnduranceTowerEvaluation& one, const EnduranceTowerEvaluation& other) {
  return one.ActiveEvents.size() == other.ActiveEvents.size() &&
         std::ranges::all_of(one.ActiveEvents,
                             [&](const auto& event) { return other.ActiveEvents.contains(event.first); });
}

void EnduranceTowerFacade::Update(const EnduranceTowerEvaluation& evaluation) {
  if (evaluation.SendConfig) {
    _evaluation = evaluation;
    for (const auto& [eventId, state] : _states) FindPlace(eventId, *state);
  } else if (HaveSameEvents(*_evaluation, evaluation)) {
    _evaluation->ActiveEvents = evaluation.ActiveEvents;
  } else {
    return RefreshEvaluate(true);
  }
  _sortedActiveEvents.clear();
  for (const auto& [eventId, dates] : _evaluation->ActiveEvents) {
    const auto event = _evaluation->Events.find(eventId);
    if (event != _evaluation->Events.end()) _sortedActiveEvents.push_back(event->second);
  }
  std::ranges::stable_sort(_sortedActiveEvents, {}, [](const Event& event) { return event->Priority(); });
  AwaitNextEnd();
  OnEnduranceTowerCacheEvaluationUpdated.Raise();
}

// If an event is over but still listed, requests for it are sent less and less often, and in the end only the regular
// ones.
void EnduranceTowerFacade::AwaitNextEnd() {
  int64_t next = RequestSchedule::Never;
  for (const auto& [eventId, event] : _evaluation->ActiveEvents) {
    const int64_t end = std::min(event.EndDate, INT64_MAX - 1000);  // may be never
    if (end > 0) next = std::min(next, _endRequests.NextFor(end + 1000));
  }
  next == RequestSchedule::Never ? _nextEnd.Clear() : _nextEnd.Set(next);
}
void EnduranceTowerFacade::HandleEnd() {
  for (const auto& [eventId, event] : _evaluation->ActiveEvents) {
    if (event.EndDate <= _globalTimeFacade->ServerTime()) SetStateCacheOutdated(eventId);
  }
  // No request is sent during a battle, so this is tried again.
  _nextEnd.Set(_globalTimeFacade->ServerTime() + 1000);
  RefreshEvaluate(false);
}

std::vector<EnduranceTowerFacade::Event> EnduranceTowerFacade::GetSortedActiveEventInfos() {
  if (!_evaluation) RefreshEvaluate(true);
  return _sortedActiveEvents;
}
EnduranceTowerFacade::Event EnduranceTowerFacade::GetMainEnduranceTowerEvent() {
  const auto events = GetSortedActiveEventInfos();
  return events.empty() ? nullptr : events.front();
}

EnduranceTowerFacade::Event EnduranceTowerFacade::GetEnduranceTowerEvent(Id eventId) {
  if (_evaluation) {
    const auto found = _evaluation->Events.find(eventId);
    if (found != _evaluation->Events.end()) return found->second;
  }
  RefreshEvaluate(true);
  return nullptr;
}

const EnduranceTowerPlayerEventInfo* EnduranceTowerFacade::GetActiveEvent(Id eventId) {
  if (_evaluation) {
    const auto found = _evaluation->ActiveEvents.find(eventId);
    if (found != _evaluation->ActiveEvents.end()) return &found->second;
  }
  RefreshEvaluate(true);
  return nullptr;
}

bool EnduranceTowerFacade::StartEventTimer(Id eventId, ServerCountdown& clock) {
  const EnduranceTowerPlayerEventInfo* event = GetActiveEvent(eventId);
  if (event) clock.Set(event->EndDate);
  return event != nullptr;
}

std::shared_ptr<StoreProductViewData> EnduranceTowerFacade::GetStoreOfferForFloor(Id eventId, Id floorId) const {
  if (!_evaluation) return nullptr;
  const auto offers = _evaluation->EventStoreOffers.find(eventId);
  if (offers == _evaluation->EventStoreOffers.end()) return nullptr;
  const auto ofFloor = offers->second.StoreOfferEventsByFloorId.find(floorId);
  if (ofFloor == offers->second.StoreOfferEventsByFloorId.end()) return nullptr;
  for (const std::string& offerId : ofFloor->second) {
    if (auto product = _storeFacade->FindActiveStoreProductViewDataByEventId(offerId)) return product;
  }
  return nullptr;
}

void EnduranceTowerFacade::SelectEnduranceTower(const Event& event) {
  _currentEvent = event;
  Morvent::UIManager::Instance().ChangeState(UIStateConstants::ENDURANCE_TOWER, event);
}

// ---- The player's state in a tower

EnduranceTowerFacade::State EnduranceTowerFacade::GetCachedState(Id eventId) const {
  const auto found = _states.find(eventId);
  return found == _states.end() ? nullptr : found->second;
}

EnduranceTowerFacade::State EnduranceTowerFacade::GetState(Id eventId) {
  const State cached = GetCachedState(eventId);
  if (cached && !cached->CacheOutdated) return cached;
  if (const auto mark = _stateCalls.Begin(eventId)) {
    auto handleState = [this, mark, id = eventId](const State& state) {
      mark.Release();
      ApplyState(id, state);
      CallWaitingCallbacks(id, state);
    };
    auto handleFailure = [this, mark, id = eventId] {
      mark.Release();
      CallWaitingCallbacks(id, nullptr);
    };
    _enduranceTowerService->GetState(eventId, Engine::Bind(this, handleState), Engine::Bind(this, handleFailure));
  }
  return cached;
}
EnduranceTowerFacade::State EnduranceTowerFacade::GetCurrentEventState() {
  return _currentEvent ? GetState(_currentEvent->Id()) : nullptr;
}

void EnduranceTowerFacade::GetNewestState(Id eventId, Engine::Callback<void(const State&)> callback) {
  const State state = GetState(eventId);
  if (state && !state->CacheOutdated) return callback(state);
  _waiting[eventId].push_back(std::move(callback));
}
void EnduranceTowerFacade::CallWaitingCallbacks(Id eventId, const State& state) {
  for (const auto& waiting : std::exchange(_waiting[eventId], {})) waiting(state);
}

// Requests the state only in the next frame, when the screen that follows it is complete.
struct StateFollower : Engine::Object {
  StateFollower(EnduranceTowerFacade& towers, const std::string& eventId,
                Engine::Callback<void(const EnduranceTowerFacade::State&)> callback)
      : Towers(towers), EventId(eventId), NotifyState(std::move(callback)) {
    towers.OnEnduranceTowerStatesUpdated.Add(Engine::Bind<&StateFollower::RequestState>(this));
    Morvent::EventProxy::InvokeNextFrame(Engine::Bind<&StateFollower::RequestState>(this));
  }
  void RequestState() {
    if (Towers) Towers->GetNewestState(EventId, Newest.MakeCallback([this](const auto& state) { NotifyState(state); }));
  }

  Engine::Ref<EnduranceTowerFacade> Towers;
  std::string EventId;
  Engine::Callback<void(const EnduranceTowerFacade::State&)> NotifyState;
  LatestResponse Newest;
};
SharedGuard EnduranceTowerFacade::FollowState(Id eventId, Engine::Callback<void(const State&)> callback) {
  return std::make_shared<StateFollower>(*this, eventId, std::move(callback));
}

void EnduranceTowerFacade::SetStateCacheOutdated(Id eventId) {
  if (const State state = GetCachedState(eventId)) state->CacheOutdated = true;
}

void EnduranceTowerFacade::ApplyState(Id eventId, const State& state) {
  FindPlace(eventId, *state);
  _states[eventId] = state;
  OnEnduranceTowerStatesUpdated.Raise();
}

std::shared_ptr<EnduranceTowerInfo> EnduranceTowerFacade::FindTower(const EnduranceTowerState& state) const {
  if (!_evaluation) return nullptr;
  const auto tower = _evaluation->EnduranceTowers.find(state.EnduranceTowerId);
  return tower == _evaluation->EnduranceTowers.end() ? nullptr : tower->second;
}

// The indices of the current floor and stage. They stay -1 until the towers are known.
void EnduranceTowerFacade::FindPlace(Id eventId, EnduranceTowerState& state) const {
  state.CurrentFloorIndex = state.CurrentStageIndex = -1;
  const auto tower = FindTower(state);
  if (!tower) {
    if (_evaluation) {
      QuibDebug::LogError("There is no EnduranceTower for this EnduranceTowerState. " + state.EnduranceTowerId);
    }
    return;
  }
  const auto& floors = tower->Floors;
  state.CurrentFloorIndex = IndexOf(floors, state.CurrentFloorId);
  if (state.CurrentFloorIndex < 0) return;
  state.CurrentStageIndex = IndexOf(floors[size_t(state.CurrentFloorIndex)]->Stages, state.CurrentStageId);
  const auto event = _evaluation->Events.find(eventId);
  if (state.CurrentStageIndex >= 0 && event != _evaluation->Events.end()) state.UpdateStashProgress(*event->second);
}

EnduranceTowerFacade::StashProgress EnduranceTowerFacade::GetStashProgress(Id eventId) const {
  const State state = GetCachedState(eventId);
  if (!state) return {};
  const bool isFilling = state->StashLocked;
  return {!isFilling ? 1 : state->StashContent.empty() ? 0 : state->CurrentStashProgress, state->CurrentStashStep};
}

// ---- Health

static EnduranceTowerCharacterState* Find(EnduranceTowerState::Characters& characters, const std::string& id) {
  const auto found = characters.find(id);
  return found == characters.end() ? nullptr : &found->second;
}

const EnduranceTowerCharacterState* EnduranceTowerFacade::GetCharacterStateForCurrentEvent(
    bool isDefender, const GICharacterAttributeData& character) {
  const State state = GetCurrentEventState();
  if (!state) return nullptr;
  return Find(isDefender           ? state->StageDefenders
              : character.IsLent() ? state->PredefinedAttackers
                                   : state->PlayerCollection,
              character.GameItem->Id());
}

// A living character has at least one point of health. That may be less than a percent, so the bar can show 0.
HealthBarState EnduranceTowerFacade::GetHealthBarState(bool isDefender, const GICharacterAttributeData& character) {
  HealthBarState bar{.MaxHp = float(character.Health())};
  const auto* state = GetCharacterStateForCurrentEvent(isDefender, character);
  if (!state) return bar;
  bar.IsAlive = state->IsAlive;
  const float left = std::clamp(bar.MaxHp - float(state->LostHp), 1.0f, std::max(bar.MaxHp, 1.0f));
  bar.CurrentPercentageHp = bar.IsAlive ? std::floor(left / std::max(bar.MaxHp, 1.0f) * 100) : 0;
  return bar;
}

bool EnduranceTowerFacade::AreAllCharactersAtFullHealth(const Team& team) {
  return std::ranges::none_of(team.GetCharactersAttributeData(), [this](const auto& character) {
    const auto* state = character ? GetCharacterStateForCurrentEvent(false, *character) : nullptr;
    return state && (!state->IsAlive || state->LostHp > 0);
  });
}
bool EnduranceTowerFacade::IsSomeCharacterDead(const Team& team) {
  if (!GetCurrentEventState()) return true;
  return std::ranges::any_of(team.GetCharactersAttributeData(), [this](const auto& character) {
    const auto* state = character ? GetCharacterStateForCurrentEvent(false, *character) : nullptr;
    return state && !state->IsAlive;
  });
}

// ---- Reviving

// After the end of the curve the last price applies.
static std::optional<GIQuantifiedGameItemReference> PriceAt(const GIPaymentItemCurve& curve, int32_t step) {
  if (curve.IsEmpty()) return {};
  const auto found = curve.PaymentItems.find(step);
  const auto& price = found == curve.PaymentItems.end() ? std::prev(curve.PaymentItems.end())->second : found->second;
  return price.empty() ? std::nullopt : std::optional(price.front());
}

std::optional<GIQuantifiedGameItemReference> EnduranceTowerFacade::GetHealItem(
    const GICharacterAttributeData& character) {
  if (!_currentEvent) return {};
  const auto* state = GetCharacterStateForCurrentEvent(false, character);
  const int32_t step = state ? state->ReviveCurveCounter : 0;
  const EnduranceTowerRules& rules = _currentEvent->EnduranceTowerRules();
  const auto main = PriceAt(rules.MainReviveIngredientCurve, step);
  const auto item = main ? _inventoryFacade->GetItem(main->ItemId) : nullptr;
  const bool paysMain = item && item->Type == EPlayerItemType::Material && item->Quantity >= main->Amount;
  return paysMain ? main : PriceAt(rules.SecondaryReviveIngredientCurve, step);
}
bool EnduranceTowerFacade::CheckCanBuy(const GIQuantifiedGameItemReference& price) const {
  const auto item = _inventoryFacade->GetItem(price.ItemId);
  return item && item->Quantity >= price.Amount;
}

void EnduranceTowerFacade::RequestHeal(const GICharacterAttributeData& character,
                                       const GIQuantifiedGameItemReference& price) {
  const std::string& id = character.GameItem->Id();
  const auto mark = _currentEvent ? _healCalls.Begin(id) : PendingCalls::Mark();
  if (!mark) return;
  const auto* state = GetCharacterStateForCurrentEvent(false, character);
  const EnduranceTowerHeal heal{character.IsLent(), id, _currentEvent->Id(), price.ItemId,
                                state ? state->ReviveCurveCounter : int16_t(0)};
  auto handleSuccess = [this, mark, heal] {
    mark.Release();
    ApplyHeal(heal);
  };
  auto handleFailure = [this, mark, heal] {
    mark.Release();
    SetStateCacheOutdated(heal.EventId);  // the server may have healed the character anyway
    OnHealingChanged.Raise();
  };
  _enduranceTowerService->RequestHeal(heal, Engine::Bind(this, handleSuccess), Engine::Bind(this, handleFailure));
  OnHealingChanged.Raise();
}

void EnduranceTowerFacade::ApplyHeal(const EnduranceTowerHeal& heal) {
  if (const State state = GetCachedState(heal.EventId)) {
    auto& characters = heal.IsPredefinedAttacker ? state->PredefinedAttackers : state->PlayerCollection;
    if (auto* character = Find(characters, heal.CharacterId)) character->Heal();
  }
  OnEnduranceTowerStatesUpdated.Raise();
}

// ---- The stash

void EnduranceTowerFacade::RequestClaimStash(Id eventId, Id stageId) {
  auto handleContent = [this, id = eventId](const Drops& drops, const State& state) {
    auto goOn = [this, id, state] {
      const State before = GetCachedState(id);
      if (before && FindLastStage(*before)) _eventsToShowInitialRewards.insert(id);
      ApplyState(id, state);
    };
    // `goOn` runs once: when the listener calls the function, or when its last copy is destroyed.
    OnClaimStashResponse.Raise(
        drops,
        [afterwards = std::make_shared<Engine::Finally>(Engine::Bind(this, goOn))]() mutable { afterwards.reset(); });
  };
  auto handleFailure = [this, id = eventId](const Client::ErrorResponse& error) {
    SetStateCacheOutdated(id);
    OnClaimStashResponse.Raise(The<LostResponses>()->GainsSince(error), {});
  };
  _enduranceTowerService->RequestClaimStash(eventId, stageId, Engine::Bind(this, handleContent),
                                            Engine::Bind(this, handleFailure));
}

// Returns null if the player isn't on the last stage of a floor.
std::shared_ptr<EnduranceTowerStageInfo> EnduranceTowerFacade::FindLastStage(const EnduranceTowerState& state) const {
  const auto tower = FindTower(state);
  if (!tower || state.CurrentStageIndex < 0) return nullptr;
  const auto& stages = tower->Floors[size_t(state.CurrentFloorIndex)]->Stages;
  return state.CurrentStageIndex + 1 == int32_t(stages.size()) ? stages.back() : nullptr;
}

void EnduranceTowerFacade::CheckIfCurrentEventAppliesToInitialReward() {
  const State state = _currentEvent ? GetCachedState(_currentEvent->Id()) : nullptr;
  const auto stage = state ? FindLastStage(*state) : nullptr;
  if (stage && !stage->UnlockStash) _eventsToShowInitialRewards.insert(_currentEvent->Id());
}

}  // namespace Quib
