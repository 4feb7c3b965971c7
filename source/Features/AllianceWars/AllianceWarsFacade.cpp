// The current war: its phase, and what keeps it up to date.

#include "source/Features/AllianceWars/AllianceWarsFacade.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "protocol/error_codes.h"
#include "protocol/player_gadgets.h"
#include "source/Common/Errors/ErrorHandlerMapping.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/AllianceWars/AllianceWarsMessageProcessor.h"
#include "source/Features/AllianceWars/AllianceWarsPusherService.h"
#include "source/Features/AllianceWars/AllianceWarsRewardsLoader.h"
#include "source/Features/AllianceWars/AllianceWarsServiceOnline.h"
#include "source/Features/AllianceWars/AllianceWarsStates.h"
#include "source/Features/AllianceWars/AllianceWarsWarLog.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/AllianceWars/Models/AllianceWarsNodeStageInfo.h"
#include "source/Features/AllianceWars/Models/WarOverallScoreStateInfo.h"
#include "source/Features/BattleModes/BattleFacade.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIGameEnergy.h"
#include "source/Game/Dialogs/ErrorNotificationViewModel.h"
#include "source/Game/Inventory/GameEnergyService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;
using Morvent::UIManager;
using UI = UIStateConstants;
using enum EAllianceWarsPhase;
using enum EAllianceWarsStatus;
using enum Client::TEBlockedReason;

static const InitializeInventoryFacade::Entry<AllianceWarsFacade> _entry(31);
static constexpr int64_t _unknownPhaseTime = 60'000;  // until the next request, if the end of the phase is unknown

AllianceWarsFacade::AllianceWarsFacade() : _phaseEnd(Engine::Bind<&AllianceWarsFacade::EvaluatePhaseChanged>(this)) {}
AllianceWarsFacade::~AllianceWarsFacade() = default;

AllianceWarsFacade::AllianceWarsFacade(
    Engine::Ref<InventoryFacade> inventoryFacade, Engine::Ref<GameItemFacade> gameItemFacade,
    Engine::Ref<AllianceFacade> allianceFacade, Engine::Ref<GlobalTimeFacade> timeFacade,
    Engine::Ref<AllianceWarsServiceOnline> allianceWarsService, Engine::Ref<AllianceWarsPusherService> pusherService,
    Engine::Ref<QuibStateManager> quibStateManager, Engine::Ref<BattleFacade> battleFacade,
    Engine::Ref<GameEnergyService> gameEnergyService, Engine::Ref<RewardsFacade> rewardsFacade,
    Engine::Ref<BackButtonFacade> backButtonFacade, Engine::Ref<GadgetService> gadgetService)
    : _inventoryFacade(std::move(inventoryFacade)),
      _gameItemFacade(std::move(gameItemFacade)),
      _allianceFacade(std::move(allianceFacade)),
      _timeFacade(std::move(timeFacade)),
      _allianceWarsService(std::move(allianceWarsService)),
      _pusherService(std::move(pusherService)),
      _quibStateManager(std::move(quibStateManager)),
      _battleFacade(std::move(battleFacade)),
      _gameEnergyService(std::move(gameEnergyService)),
      _backButtonFacade(std::move(backButtonFacade)),
      _gadgetService(std::move(gadgetService)),
      _phaseEnd(Engine::Bind<&AllianceWarsFacade::EvaluatePhaseChanged>(this)),
      _nodeAttackInfo(std::make_shared<AllianceWarsNodeStageInfo>()),
      _warLog(Engine::MakeOwned<AllianceWarsWarLog>(_allianceWarsService)),
      _rewardsLoader(Engine::MakeOwned<AllianceWarsRewardsLoader>(std::move(rewardsFacade))) {
  _allianceFacade->OnAllianceChanged.Add(Engine::Bind<&AllianceWarsFacade::HandleAlliance>(this));
  _pusherService->OnMessageReceived.Add(Engine::Bind<&AllianceWarsFacade::HandleMessage>(this));
  _pusherService->OnConnectionRefresh.Add(
      Engine::Bind(this, [this](const std::string&) { OnRefreshConnection.Raise(); }));
  // Messages from before the subscription or during a lost connection never arrive, so the war is reloaded.
  _pusherService->OnSubscribeSuccess.Add(Engine::Bind(this, [this](const std::string&) { EvaluatePhaseChanged(); }));
  UIManager::Instance().OnBeforeViewStateChange.Add(Engine::Bind<&AllianceWarsFacade::HandleScreen>(this));
  if (!IsFeatureAvailable()) {
    MessageRouter::AddListener<FeatureUnlockedMessage>(Engine::Bind<&AllianceWarsFacade::HandleFeature>(this));
  }
}

void AllianceWarsFacade::Dispose() {
  UIManager::Instance().OnBeforeViewStateChange.Remove(Engine::Bind<&AllianceWarsFacade::HandleScreen>(this));
  MessageRouter::RemoveListener<FeatureUnlockedMessage>(Engine::Bind<&AllianceWarsFacade::HandleFeature>(this));
  UnloadFlag();
}

// ---- Requesting the war

// True if the player's alliance has missed the enlistment. Then nothing changes for it until the event is over.
bool AllianceWarsFacade::IsOutOfWar() const {
  return GetWarPhase() == OutOfWar &&
         _timeFacade->ServerTime() < _eventData->Configuration->GetPhaseEndTimestamp(OutOfWar);
}

void AllianceWarsFacade::Evaluate(Evaluated successCallback, Failed errorCallback, bool bypassCache) {
  const bool isKnown = _eventData && (!bypassCache || IsOutOfWar());
  if (isKnown && _allianceFacade->IsPlayerInAlliance()) return successCallback(_eventData);
  _waitingCallers.push_back({std::move(successCallback), std::move(errorCallback)});
  if (_requestedAllianceId.empty()) RequestWar();
}

void AllianceWarsFacade::EvaluatePhaseChanged() {
  if (!_allianceFacade->IsPlayerInAlliance() || IsOutOfWar()) return;
  _phaseEnd.Set(_timeFacade->ServerTime() + _unknownPhaseTime);  // the next request comes even if this one fails
  _isOutdated = !_requestedAllianceId.empty();
  if (!_isOutdated) Evaluate({}, {}, true);
  _gameEnergyService->RequestUpdatedPlayerEnergy();
}

void AllianceWarsFacade::RequestWar() {
  if (!_allianceFacade->IsPlayerInAlliance()) return Refuse(ERROR_PLAYER_NOT_IN_ALLIANCE, nullptr);
  EventStatus = EVALUATING;
  _requestedAllianceId = GetPlayerAllianceId();
  _allianceWarsService->Evaluate(_requestedAllianceId, Engine::Bind<&AllianceWarsFacade::ApplyEvaluation>(this),
                                 Engine::Bind<&AllianceWarsFacade::HandleNoWar>(this),
                                 Engine::Bind<&AllianceWarsFacade::HandleFailure>(this));
}

void AllianceWarsFacade::ApplyEvaluation(const Event& event) {
  if (HasAllianceChangedSinceRequest()) return RequestWar();
  WaitForPhaseEnd(*event);
  UpdateWarEnergy(event->Configuration->EnergyId);
  if (event->IsEnlistmentPhase()) {
    ApplyWar(event);
  } else {
    _allianceWarsService->GetWarStateData(
        event->Identifier, _requestedAllianceId,
        Engine::Bind(this, [this, event](const auto* state, int64_t time) { ApplyWarState(event, state, time); }),
        Engine::Bind<&AllianceWarsFacade::HandleFailure>(this));
  }
  OnEvaluateReturned.Raise();
  _pusherService->Start(_pusherService->GetChannelName(EChannelCategory::Alliance, GetPlayerAllianceId()));
}

void AllianceWarsFacade::ApplyWarState(const Event& event, const Client::TAllianceWarStateEntry* state,
                                       int64_t serverTime) {
  if (HasAllianceChangedSinceRequest()) return RequestWar();
  if (state && !event->Configuration->WarMap) return HandleFailure({0, nullptr, {}});  // there is no map to show
  if (state) event->SetStateData(*state, serverTime);
  ApplyWar(event);
  OnAllianceStateSuccess.Raise();
  _pusherService->RequestForceUpdate();
}

void AllianceWarsFacade::HandleNoWar() {
  HasAllianceChangedSinceRequest() ? RequestWar() : Refuse(ERROR_MISSING_EVENT, nullptr);
}
void AllianceWarsFacade::HandleFailure(const Client::ErrorResponse& error) {
  if (HasAllianceChangedSinceRequest()) return RequestWar();
  using enum Client::TECustomErrorType;
  const bool isOutside = error.Refuses(ERROR_ALLIANCE_WAR_PLAYER_NOT_PARTICIPATING);
  if (!isOutside) _phaseEnd.Set(_timeFacade->ServerTime() + _unknownPhaseTime);  // otherwise nothing would retry
  Refuse(isOutside ? ERROR_PLAYER_NOT_PARTICIPATING : ERROR_UNDEFINED, &error);
}

// Unsaved changes to the nodes of the player's alliance are carried over to the newer state of the war.
static void CarryOverChanges(const AllianceWarsEventData* before, const AllianceWarsEventData& now) {
  const auto map = before ? before->GetMapData("") : nullptr;
  const auto newer = now.GetMapData("");
  if (!map || !newer || before->StateData()->WarGroup->Identifier != now.StateData()->WarGroup->Identifier) return;
  for (const auto& node : map->Nodes) {
    if (const auto found = newer->GetNode(node->Id)) found->CarryOverChanges(*node);
  }
}

// The newer war has new objects for all nodes, so the one that the player has open is marked as viewed again.
void AllianceWarsFacade::ApplyWar(const Event& event) {
  const EAllianceWarsPhase before = GetWarPhase();
  const bool doesView = _viewedNode && _viewedNode->BusyState();
  const std::string allianceId = doesView ? _viewedNode->AllianceId : "", nodeId = doesView ? _viewedNode->Id : "";
  CarryOverChanges(_eventData.get(), *event);
  _eventData = event;
  _eventAllianceId = _requestedAllianceId;
  EventStatus = AVAILABLE;
  if (!event->StateData()) UnblockCharacters();
  const auto map = doesView ? event->GetMapData(allianceId) : nullptr;
  if (const auto node = map ? map->GetNode(nodeId) : nullptr) node->EnableBusyState();
  if (event->Phase != before) {
    _overallScore = nullptr;
    OnPhaseChangedEvent.Raise(event, event->Phase);
  }
  NotifyWaitingCallers([event](const WaitingCaller& caller) { caller.Success(event); });
}

void AllianceWarsFacade::Refuse(EAllianceWarsStatus status, const Client::ErrorResponse* error) {
  EventStatus = status;
  if (!error) {  // there is no war for the player
    _eventData = nullptr;
    UnblockCharacters();
  }
  NotifyWaitingCallers([error](const WaitingCaller& caller) { caller.Failure(error); });
  OnAllianceRequestError.Raise(error);
}

void AllianceWarsFacade::NotifyWaitingCallers(const Engine::Callback<void(const WaitingCaller&)>& notify) {
  _requestedAllianceId.clear();
  for (const WaitingCaller& caller : std::exchange(_waitingCallers, {})) notify(caller);
  if (std::exchange(_isOutdated, false)) Evaluate({}, {}, true);
}

// ---- Staying up to date

void AllianceWarsFacade::WaitForPhaseEnd(const AllianceWarsEventData& event) {
  const int64_t now = _timeFacade->ServerTime();
  const int64_t end = event.Phase == OutOfWar ? event.Configuration->GetPhaseEndTimestamp(OutOfWar)
                                              : event.GetCurrentPhaseEndTimestamp();
  _phaseEnd.Set(end - now < 1000 ? now + _unknownPhaseTime : end);
}

void AllianceWarsFacade::HandleMessage(const AllianceWarsMessage& message) {
  AllianceWarsMessageProcessor::ProcessMessage(*this, _eventData.get(), message);
}

static bool IsWarShown() {
  return std::ranges::any_of(UIManager::Instance().CurrentStates(), [](const std::string& state) {
    return Engine::ToLower(state).find("alliance_war") != std::string::npos;
  });
}

void AllianceWarsFacade::HandleAlliance(EAllianceChangeType change) {
  const bool isOut = change == EAllianceChangeType::LeaveOrDisband || change == EAllianceChangeType::Kicked;
  if (isOut && IsWarShown()) {
    ErrorNotificationMessage message;
    message.ErrorConfigData = ErrorHandlerMapping::Instance()->GetReturnHomeOrCityBuilderErrorConfig();
    MessageRouter::RaiseMessage(message);
  }
  if (isOut || _eventAllianceId != GetPlayerAllianceId()) ForgetWar();
  Evaluate({}, {}, true);
}

void AllianceWarsFacade::ForgetWar() {
  _pusherService->Stop();
  _phaseEnd.Clear();
  _eventData = nullptr;
  _overallScore = nullptr;
  UnblockCharacters();
}

// Only a war's state lists the characters who fight or defend. Without it, none is blocked.
void AllianceWarsFacade::UnblockCharacters() const {
  _gadgetService->UnblockAllToons(ALLIANCE_WARS_EXHAUSTED_ATTACKERS);
  _gadgetService->UnblockAllToons(ALLIANCE_WARS_DEFENDERS);
}

// ---- The war's phase

EAllianceWarsPhase AllianceWarsFacade::GetWarPhase() const { return _eventData ? _eventData->Phase : Undefined; }
bool AllianceWarsFacade::IsEnlistmentPhase() const { return _eventData && _eventData->IsEnlistmentPhase(); }
bool AllianceWarsFacade::isAllianceEnlisted() const { return _eventData && _eventData->IsEnlisted; }
std::shared_ptr<WarGroupStateInfo> AllianceWarsFacade::GetWarGroupStateInfo() const {
  return _eventData && _eventData->StateData() ? _eventData->StateData()->WarGroup : nullptr;
}
int64_t AllianceWarsFacade::GetCurrentPhaseEndTimestamp() const {
  return _eventData ? _eventData->GetCurrentPhaseEndTimestamp() : -1;
}
std::string AllianceWarsFacade::GetCurrencyId() const { return _eventData ? _eventData->CurrencyId : ""; }
std::string AllianceWarsFacade::GetPlayerAllianceId() const { return _allianceFacade->GetCurrentAllianceId(); }

std::vector<std::string> AllianceWarsFacade::GetAptPlayerList() const {
  return _eventData ? _eventData->AptPlayersList : std::vector<std::string>();
}
std::map<std::string, Client::EEligibilityStatus> AllianceWarsFacade::GetPlayersEligibility() const {
  return _eventData ? _eventData->PlayersEligibility : std::map<std::string, Client::EEligibilityStatus>();
}
int32_t AllianceWarsFacade::GetMinimumAptPlayersCount() const {
  return _eventData ? _eventData->MinimumAptPlayersCount : 0;
}
bool AllianceWarsFacade::HasMinimumAptPlayersInAlliance() const {
  return _eventData && int32_t(_eventData->AptPlayersList.size()) >= _eventData->MinimumAptPlayersCount;
}

// ---- Opening the war's screens

bool AllianceWarsFacade::IsFeatureAvailable() const {
  return _inventoryFacade->IsPlayerFeatureAvailable(PlayerFeatureType::AllianceWars);
}
void AllianceWarsFacade::HandleFeature(const FeatureUnlockedMessage& message) {
  if (message.Feature != EPlayerItemType::AllianceWarsUnlocker) return;
  MessageRouter::RemoveListener<FeatureUnlockedMessage>(Engine::Bind<&AllianceWarsFacade::HandleFeature>(this));
  OnFeatureUnlockedEvent.Raise();
}

void AllianceWarsFacade::OpenScene(Done callback) {
  if (GetWarPhase() != Enlistment && !isAllianceEnlisted()) return callback();
  _quibStateManager->RequestStateChange(GameState::AllianceWars);
}

void AllianceWarsFacade::GoToAllianceWarsHome() {
  if (_quibStateManager->CurrentState() != GameState::AllianceWars) {
    return OpenScene(Engine::Bind(this, [this] { _quibStateManager->RequestStateChange(GameState::Home); }));
  }
  const EAllianceWarsPhase phase = GetWarPhase();
  const char* screen = IsEnlistmentPhase()    ? UI::ALLIANCE_WARS_ENLIST
                       : phase == Preparation ? UI::ALLIANCE_WARS_PREPARATION
                       : IsInvasion(phase)    ? UI::ALLIANCE_WARS_INVASION
                       : phase == Celebration ? UI::ALLIANCE_WARS_CELEBRATION
                                              : nullptr;
  if (!screen || UIManagerUtils::IsAtUIState(screen)) return;
  _backButtonFacade->ClearStack();  // otherwise the back key would lead from the map to the previous screen
  UIManager::Instance().ChangeState(screen);
}
static const ErrorNotificationViewModel::CloseTarget _toWars(ECloseOperation::ReturnToAllianceWars, [] {
  ErrorNotificationViewModel::DisableLayers();
  The<AllianceWarsFacade>()->GoToAllianceWarsHome();
});

void AllianceWarsFacade::OpenSeeMembersWindow() const {
  UIManager::Instance().ChangeState(AllianceWarsStates::ALLIANCE_WARS_SEE_MEMBERS);
}

// The back key can lead to a screen of the war from another game state. Then the war's scene has to be loaded first.
void AllianceWarsFacade::HandleScreen(const std::string& previous, const std::string&, int32_t layer,
                                      const Engine::Any&) {
  const bool isLeaving = layer == UILayerConstants::LAYER_ZERO &&
                         UIManagerUtils::IsAnyAllianceWarsBaseLayerState(previous) && !_backButtonFacade->IsGoingBack();
  if (!isLeaving) return;
  auto goBack = [this](const BackButtonStateSnapshot& snapshot) {
    if (_quibStateManager->CurrentState() == GameState::AllianceWars) {
      BackButtonStateSnapshot::ChangeToState(snapshot);
    } else {
      OpenScene([] { UIManager::Instance().ChangeState(UI::HOME); });
    }
  };
  _backButtonFacade->SetCurrentSnapshotChangeStateHandler(Engine::Bind(this, goBack));
}

// ---- The war's energy

void AllianceWarsFacade::UpdateWarEnergy(const std::string& energyId) {
  if (energyId.empty()) return;
  _warEnergyId = energyId;
  MessageRouter::RaiseMessage(WarEnergyItemUpdatedMessage{energyId});
}
std::shared_ptr<GIGameEnergy> AllianceWarsFacade::WarEnergy() const {
  return _gameItemFacade->GetGameItemById<GIGameEnergy>(_warEnergyId);
}
std::shared_ptr<PlayerItemGameEnergy> AllianceWarsFacade::GetWarEnergyPlayerItem() const {
  return std::dynamic_pointer_cast<PlayerItemGameEnergy>(_inventoryFacade->GetItem(_warEnergyId));
}

}  // namespace Quib
